#pragma once

#include <filesystem>
#include <string>

#include "engine/draw/DrawList.h"
#include "engine/draw/Geometry.h"

struct Bitmap;

// Where the game is shown: a window, or nothing at all in tests and when only pictures are wanted. The design of 1920 by 1080
// units stands in its middle.
namespace Screen {

void Open(const std::string& title, int width = 1600, int height = 900);  // std::runtime_error tells why there is no window
void OpenHidden(int width = 1600, int height = 900);                      // the same without a display
void Resize(int width, int height);
void Close();
bool HasWindow();

// The player's own window: as it was left, which a file in the data folder tells, and no larger than the display has room for.
void OpenAsLeft(const std::string& title, const std::filesystem::path& icon, const std::filesystem::path& place);
void KeepPlace();  // for the next time
void ToggleFullScreen();

View GetView();                      // what to start a draw list with
View PictureView(int width = 1600);  // the same for a picture that wide
Vector2 Size();                      // in pixels

// Where on the design the window's mouse or a finger points. A window counts from its upper left corner.
Vector2 ToDesign(Vector2 inWindow);
Vector2 FromDesign(Vector2 place);

// Shows the list and waits for the next frame. When nothing has changed since the last one, it only waits. Without a window
// only its pictures are drawn.
void Show(const DrawList& list);

// Whether the latest one had all its pictures. What the window shows stays for some frames until they are there: a popup without
// its frame, or a blurred room, would flicker.
bool IsWhole();

Bitmap Paint(const DrawList& list);
void WritePicture(const std::filesystem::path& path, const DrawList& list);

// The window's own events: another size, uncovered, lost pixels. Input passes them on.
void OnWindowEvent(const void* event);

}
