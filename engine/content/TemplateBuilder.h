#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/NameSearch.h"
#include "engine/content/TemplateFile.h"
#include "engine/data/JsonDocument.h"

// Builds the tree of one template, with all that it uses.
class TemplateBuilder {
public:
    // Null when anything is wrong; `faults` then tells what, with file and line.
    SceneObject* Build(const std::string& path);
    std::vector<std::string> faults;

private:
    // One use of a template file.
    struct Use {
        const TemplateFile* file;
        Use* outer;
        int number;
        std::vector<std::string> values{};  // of what the file takes
        pugi::xml_node filling{};           // where it is used; what stands there goes into its slot
        bool hasSlot = false;
    };
    // A component's reference that is looked up once the whole tree stands.
    struct Wish {
        Component* component;
        const ComponentMember* member;
        std::string path;
        const Use* use;
        pugi::xml_node node;
    };

    SceneObject* Object(pugi::xml_node node, Use& use, SceneObject& parent);
    SceneObject* UseTemplate(pugi::xml_node node, Use& use, SceneObject& parent);
    void AddChildren(pugi::xml_node node, Use& use, SceneObject& parent);
    void AddComponents(pugi::xml_node node, Use& use, SceneObject& object);
    void AddComponent(pugi::xml_node node, Use& use, SceneObject& object);
    void Set(Component& component, const ComponentMember& member, const Json& value, pugi::xml_node node, const Use& use);
    Json Record(pugi::xml_node node, Use& use);
    void SetPlace(std::string_view attribute, const std::string& value, SceneObject& object, pugi::xml_node node, const Use& use);

    // The text of an attribute with its variables filled in; nothing when it consists of an empty one.
    std::optional<std::string> Value(pugi::xml_attribute attribute, pugi::xml_node node, const Use& use);
    void Fault(pugi::xml_node node, const Use& use, std::string_view what);
    const TemplateFile* File(const std::string& path);

    std::map<std::string, std::shared_ptr<const TemplateFile>, std::less<>> files_;
    std::deque<Use> uses_;
    std::vector<Wish> wishes_;
    NameSearch names_;
};
