#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Component;
class SceneObject;
struct ComponentMember;

// Finds what the components of a template ask for by name. First the component's own object and all below it is searched, then
// all of the template file in which the component is written, and never anything else. Names written in that file outdo those of
// the templates that it uses, and so on inwards.
class NameSearch {
public:
    // One use of a template file. The first is the template itself.
    int AddUse(int outer);
    void SetRoot(int use, SceneObject& root);

    // Each object, parents first, and the use in whose file its name is written.
    void Add(SceneObject& object, int use);
    void SetUse(SceneObject& object, int use);

    // From here on the names stay as they are.
    void Close();
    // Sets the reference. Answers what is wrong, or nothing.
    std::string Resolve(Component& component, int use, const ComponentMember& member, std::string_view path) const;

private:
    struct Written {
        SceneObject* object;
        int use;
    };
    struct Use {
        int outer;
        SceneObject* root = nullptr;
    };

    int StepsInwards(int use, int from) const;
    std::vector<SceneObject*> Matches(const SceneObject& within, int use, const void* type, std::string_view path) const;

    std::vector<Written> objects_;
    std::unordered_map<std::string_view, std::vector<Written>> byName_;
    std::vector<Use> uses_;
};
