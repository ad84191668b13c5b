#pragma once

#include "engine/scene/Event.h"
#include "engine/ui/Text.h"

struct InputEvent;

// A line that the player types, such as a name. Its child "Text" shows it, and its child "Hint" while there is nothing in it.
//   value    what stands in it
//   longest  the number of letters it takes; 0: any number
//   lines    how many lines it takes; with more than one, the enter key begins the next
//   digits   yes: numbers only
//   changes, accepts  the operations that it calls: at each change, and when the player is done
class TextField : public Component {
public:
    Event<std::string> Changed, Accepted;
    std::function<bool(char32_t)> Takes;  // asked for each letter that is typed or pasted

    const std::string& Value() const { return value_; }
    void SetValue(std::string value);
    void SetLongest(int letters) { longest_ = letters; }
    bool IsInteractable() const { return interactable_; }

    void StartTyping();
    void StopTyping();
    bool IsTyping() const { return typing_.Get() == this; }

    // What the player types goes to the field that is being filled in. False when there is none.
    static bool Hear(const InputEvent& event);

private:
    void OnCreate() override;
    void OnTap() override;
    void OnFrame() override;
    void OnDisable() override;
    bool HasRoomFor(const std::string& value) const;
    void Show();

    Setting<std::string> value_{"value"}, changes_{"changes"}, accepts_{"accepts"};
    Setting<int> longest_{"longest"}, lines_{"lines", 1};
    Setting<bool> digits_{"digits"}, interactable_{"interactable", true};

    static inline Ref<TextField> typing_;
    static inline size_t composed_ = 0;  // bytes at the end of its value that an input method may still replace
};
