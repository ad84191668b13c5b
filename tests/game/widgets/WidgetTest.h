#pragma once

#include <filesystem>
#include <fstream>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/input/Input.h"
#include "engine/scene/Stage.h"
#include "tests/game/startup/FirstScreenTest.h"

// An empty screen with all that lives as long as the app, and templates that the test writes itself.
struct WidgetTest : FirstScreenTest {
    std::filesystem::path content = Files::FullPath("content");

    void SetUp() override {
        FirstScreenTest::SetUp();
        Stage::ClearScene();
    }
    void TearDown() override { Content::RemoveRoot(content); }

    void Write(const std::string& name, std::string_view xml) {
        const std::filesystem::path file = content / "templates" / (name + ".xml");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << xml;
        Content::RemoveRoot(content);
        Content::AddRoot(content);
        Templates::Unload(name);
    }
    Ref<SceneObject> Make(std::string_view xml) {
        Write("Test", xml);
        return Templates::Make("Test");
    }
    void Frames(int count = 1) { game.Pass(count / 60.0); }
    void Finger(InputEvent::Kind kind, Vector2 at) {
        Input::Add({kind, at});
        Frames();
    }
};
