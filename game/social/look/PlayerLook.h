#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/social/look/Look.h"

class Image;
class Text;

// A piece that is borrowed from ProfileFramesPool.
struct WornPiece {
    std::string Key;
    Ref<SceneObject> Object;

    void GiveBack();
};

// An avatar in its frame, with the badge: the template Social/Portrait.
class Portrait : public Component {
public:
    void ShowAvatar(const std::string& avatarId, bool isCurrentUser);
    void ShowPhoto(const std::string& sprite);
    // Tells which frame it came to. A jigsaw frame may appear later, or never when it isn't on the device.
    std::string ShowFrame(const std::string& frameId);
    void ShowBadge(const std::string& badgeId);

private:
    void OnDestroy() override { special_.GiveBack(); }
    void CheckForSpecialFrames(const std::string& frameId);
    void RequestJigsawFrame(const std::string& frameId);
    void Wear(const Ref<SceneObject>& frame);

    Ref<Image> Avatar = InScene("Avatar"), Frame = InScene("Frame"), Badge = InScene("Badge");
    Ref<SceneObject> frameParent = InScene("FrameParent");
    WornPiece special_;
};

// A name, plain or on the plate of its style: the template Social/NamePlate. Whatever it holds is shown as letters.
//   align      left: the plate keeps to that side, like the plain name
//   trainRace  yes: the slim plates
class NamePlate : public Component {
public:
    void Show(const std::string& nameStyleId, const std::string& userName);

private:
    void OnDestroy() override { plate_.GiveBack(); }
    std::string KeyOf(const std::string& nameStyleId) const;
    void Engrave(const std::string& name);

    Ref<Text> Plain = InScene("PlainName");
    Setting<std::string> align_{"align"};
    Setting<bool> trainRace_{"trainRace"};
    WornPiece plate_;
};

// A player, wherever one is seen. It stands on the row or card, and fills whichever of the two that has:
//   <object> <PlayerLook/>
//     <use template="Social/Portrait" name="Portrait" scale="0.7"/>
//     <use template="Social/NamePlate" name="NamePlate" size="400 64" align="left"/>
//   </object>
// Each showing replaces all of the last, so a row can be used again.
class PlayerLook : public Component {
public:
    void ShowOwn();  // and follows every change of it
    void Show(const Look& other);
    // The downloaded picture of the player who is shown; until then one who chose their photo has the default picture.
    void ShowPhoto(const std::string& sprite);
    void ShowPreview(const Look& own);  // what the player is trying on

private:
    void Fill(const Look& look, bool isCurrentUser);
    void OnProfileUpdate(const Look& own);

    Ref<Portrait> portrait_ = Maybe("Portrait");
    Ref<NamePlate> namePlate_ = Maybe("NamePlate");
    bool listens_ = false, followsOwn_ = false;
};
