/*
 * Turns a template's XML into a tree of objects on the shelf, or into a list of faults and no
 * tree. Build opens the outermost file; from there Object, UseTemplate and AddChildren call each
 * other down through the elements. Each use of a file gets its own Use, with the values of its
 * variables and a link to the Use around it. References between components are only noted on the
 * way, as wishes, and resolved once the whole tree stands. Most faults don't stop the walk, so
 * that one run gathers many of them. Names are closed at the end, so a builder serves for one
 * Build.
 */
#include "engine/content/TemplateBuilder.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>

#include "engine/data/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"

namespace {

// A capital first letter marks a component. Text and comments have an empty name in pugixml and so
// give false.
bool IsComponent(pugi::xml_node node) { return node.name()[0] >= 'A' && node.name()[0] <= 'Z'; }

bool IsAnyOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::find(names.begin(), names.end(), name) != names.end();
}
bool IsPlacement(std::string_view name) { return IsAnyOf(name, {"at", "size", "anchor", "pivot", "turn", "scale"}); }

// "left bottom", "top fill", or numbers: a point, or one point and another.
bool ReadAnchor(std::string_view text, Vector2& from, Vector2& to) {
    float numbers[4];
    const int count = ReadNumbers(text, numbers);
    if (count == 2 || count == 4) {
        from = {numbers[0], numbers[1]};
        to = count == 2 ? from : Vector2{numbers[2], numbers[3]};
        return true;
    }
    // Each direction and "fill" may be said once: in "left right" the second word finds x taken
    // and falls through to the refusal. Empty words from double spaces are passed over.
    bool fills = false, x = false, y = false;
    from = to = {0.5f, 0.5f};
    while (!text.empty()) {
        const size_t end = std::min(text.find(' '), text.size());
        const std::string_view word = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (word == "fill" && !fills)
            fills = true;
        else if ((word == "left" || word == "right") && !x)
            x = true, from.x = to.x = word == "right";
        else if ((word == "top" || word == "bottom") && !y)
            y = true, from.y = to.y = word == "top";
        else if (!word.empty() && word != "middle")
            return false;
    }
    // "fill" stretches only the directions that no word has fixed. "top fill" gives from (0, 1) to
    // (1, 1), and "fill" alone gives (0, 0) to (1, 1).
    if (fills && !x) from.x = 0, to.x = 1;
    if (fills && !y) from.y = 0, to.y = 1;
    return true;
}

}

// Returns null without any fault when the file doesn't exist; the caller has to tell that case by
// the empty list.
SceneObject* TemplateBuilder::Build(const std::string& path) {
    const TemplateFile* file = File(path);
    if (!file) return nullptr;
    // The uses stand in a deque because wishes and inner uses keep pointers to them, and adding at
    // its end moves none of the others.
    Use& use = uses_.emplace_back(Use{file, nullptr, names_.AddUse(-1)});
    // Nobody gives values to the outermost template, so its needed variables are empty here and
    // attributes made only of them fall away.
    for (const auto& variable : file->takes) use.values.push_back(variable.value);
    SceneObject* root = Object(file->Root(), use, Stage::Shelf());
    if (root) names_.SetRoot(use.number, *root);
    names_.Close();
    // Checked once before the loop, not for each wish, so all references that can't be resolved
    // are reported together. With earlier faults the tree has gaps, and the search would only add
    // faults that follow from them.
    if (faults.empty())
        for (const Wish& wish : wishes_) {
            const std::string fault = names_.Resolve(*wish.component, wish.use->number, *wish.member, wish.path);
            if (!fault.empty()) Fault(wish.node, *wish.use, fault);
        }
    if (faults.empty()) return root;
    SceneObject::Destroy(root);
    return nullptr;
}

// The map holds a share of each file for as long as the builder lives, so the XML nodes kept in
// uses and wishes stay valid even if TemplateFile forgets the file meanwhile. A broken file adds
// its fault on the first request only. A missing one adds none, and both come back as null.
const TemplateFile* TemplateBuilder::File(const std::string& path) {
    auto known = files_.find(path);
    if (known == files_.end()) {
        known = files_.emplace(path, TemplateFile::Find(path)).first;
        const auto& file = known->second;
        if (file && !file->fault.empty())
            faults.push_back(file->Place(static_cast<ptrdiff_t>(file->faultAt)) + ": " + file->fault);
    }
    return known->second && known->second->fault.empty() ? known->second.get() : nullptr;
}

void TemplateBuilder::Fault(pugi::xml_node node, const Use& use, std::string_view what) {
    std::string text = fmt::format("{}: {}", use.file->Place(node.offset_debug()), what);
    // A template used three times would report the same line three times; equal texts are kept
    // once.
    if (std::find(faults.begin(), faults.end(), text) == faults.end()) faults.push_back(std::move(text));
}

// With title "Hi", "{title}!" becomes "Hi!". What is filled in isn't searched for braces again.
// Nothing is returned only if the text had a brace and came out empty; an attribute written as ""
// gives an empty text.
std::optional<std::string> TemplateBuilder::Value(pugi::xml_attribute attribute, pugi::xml_node node, const Use& use) {
    std::string_view text = attribute.value();
    if (text.find('{') == text.npos) return std::string(text);
    std::string value;
    while (!text.empty()) {
        const size_t open = std::min(text.find('{'), text.size());
        value += text.substr(0, open);
        text.remove_prefix(open);
        const size_t close = text.find('}');
        // Only the brace itself is copied here, and the rest of "{0}" follows in the next round as
        // plain text. This branch also ends the loop when no brace is left: the text is empty by
        // then and nothing is added.
        if (close == text.npos || close < 2 || !std::isalpha(static_cast<unsigned char>(text[1]))) {
            // A place for a number, such as {0}, belongs to the text.
            value += text.substr(0, 1);
            text.remove_prefix(std::min<size_t>(1, text.size()));
            continue;
        }
        const std::string_view name = text.substr(1, close - 1);
        text.remove_prefix(close + 1);
        const auto& takes = use.file->takes;
        auto variable = std::find_if(takes.begin(), takes.end(), [&](const auto& one) { return one.name == name; });
        if (variable == takes.end())
            Fault(node, use, fmt::format("{{{}}} isn't in the root's takes", name));
        else
            value += use.values[static_cast<size_t>(variable - takes.begin())];
    }
    if (value.empty()) return std::nullopt;
    return value;
}

// ---- Objects ----

SceneObject* TemplateBuilder::Object(pugi::xml_node node, Use& use, SceneObject& parent) {
    const std::string_view kind = node.name();
    if (kind == "use") return UseTemplate(node, use, parent);
    if (kind != "object") {
        Fault(node, use, fmt::format("<{}> is no object", kind));
        return nullptr;
    }
    const bool isRoot = node == use.file->Root();
    // A root is named after the last part of its path, "kit/Button" giving "Button". Without a
    // slash rfind gives npos, and adding 1 wraps to 0, which takes the whole path.
    SceneObject& object = *SceneObject::Create(isRoot ? use.file->path.substr(use.file->path.rfind('/') + 1) : "", parent);
    // Must come before AddChildren, since the name search wants parents before what is below them.
    names_.Add(object, use.number);
    for (pugi::xml_attribute attribute : node.attributes())
        if (auto value = Value(attribute, node, use)) SetPlace(attribute.name(), *value, object, node, use);
    AddComponents(node, use, object);
    AddChildren(node, use, object);
    return &object;
}

// The attributes of the element serve two ends: those that the file takes become its variables,
// and the others are set on the finished root. Both are read with the variables of the outer use,
// where they are written.
SceneObject* TemplateBuilder::UseTemplate(pugi::xml_node node, Use& use, SceneObject& parent) {
    const std::string path = Value(node.attribute("template"), node, use).value_or("");
    const TemplateFile* file = File(path);
    if (!file) {
        Fault(node, use, fmt::format("the template \"{}\" is missing or broken", path));
        return nullptr;
    }
    // Only the chain of uses around this one counts, so a template may stand twice side by side
    // but not inside itself. Comparing pointers is enough, as the builder has one file object for
    // each path.
    for (const Use* outer = &use; outer; outer = outer->outer)
        if (outer->file == file) {
            Fault(node, use, fmt::format("\"{}\" uses itself", path));
            return nullptr;
        }
    Use& inner = uses_.emplace_back(Use{file, &use, names_.AddUse(use.number)});
    inner.filling = node;
    // One value is added for each variable, even after a fault, because Value looks them up by
    // position.
    for (const auto& variable : file->takes) {
        pugi::xml_attribute given = node.attribute(variable.name.c_str());
        if (!given && variable.isNeeded) Fault(node, use, fmt::format("\"{}\" needs a {}", path, variable.name));
        inner.values.push_back(given ? Value(given, node, use).value_or("") : variable.value);
    }

    SceneObject* root = Object(file->Root(), inner, parent);
    if (!root) return nullptr;
    names_.SetRoot(inner.number, *root);
    // This comes after the root has set its own attributes, so the place written at the use wins
    // over the one in the template.
    for (pugi::xml_attribute attribute : node.attributes()) {
        const std::string_view name = attribute.name();
        const bool isTaken =
            std::any_of(file->takes.begin(), file->takes.end(), [&](const auto& variable) { return variable.name == name; });
        // A variable called "size" is no placement here: the template decides what to do with it.
        // "takes" is let through only where this element is itself the root of its file, and there
        // it declares that file's variables.
        if (isTaken || name == "template" || (name == "takes" && node == use.file->Root())) continue;
        if (!IsPlacement(name) && !IsAnyOf(name, {"name", "tag", "active"})) {
            Fault(node, use, fmt::format("\"{}\" takes no {}", path, name));
            continue;
        }
        if (auto value = Value(attribute, node, use)) SetPlace(name, *value, *root, node, use);
        // From here on it is known by a name of the outer file.
        if (name == "name") names_.SetUse(*root, use.number);
    }
    // Components inside the element are added to the root of the used template, while other
    // elements go to its slot.
    AddComponents(node, use, *root);
    const bool isFilled = std::any_of(
        node.begin(), node.end(), [](pugi::xml_node child) { return child.type() == pugi::node_element && !IsComponent(child); });
    // This can be known only after Object has walked the inner file, because AddChildren sets
    // hasSlot on the way.
    if (isFilled && !inner.hasSlot) Fault(node, use, fmt::format("\"{}\" has no slot for the objects inside", path));
    return root;
}

void TemplateBuilder::AddChildren(pugi::xml_node node, Use& use, SceneObject& parent) {
    for (pugi::xml_node child : node.children()) {
        // pugixml by default drops text that is only white space, so the indentation between
        // elements doesn't end up here.
        if (child.type() == pugi::node_pcdata) {
            Fault(child, use, "text stands only in components");
        } else if (child.type() != pugi::node_element || IsComponent(child)) {
            continue;
        } else if (std::strcmp(child.name(), "slot") == 0) {
            use.hasSlot = true;
            // What fills the slot is written in the outer file, so it is built with the outer use
            // and its variables. A slot inside that filling therefore belongs to the outer file
            // and passes on what that one was given. In the outermost template a slot stays empty.
            if (use.outer) AddChildren(use.filling, *use.outer, parent);
        } else {
            Object(child, use, parent);
        }
    }
}

void TemplateBuilder::SetPlace(std::string_view attribute, const std::string& value, SceneObject& object, pugi::xml_node node,
                               const Use& use) {
    // Numbers that aren't written stay 0, so at="10 20" sets z to 0.
    float n[3] = {};
    const auto isNumbers = [&](int least, int most) {
        const int count = ReadNumbers(value, n);
        return count >= least && count <= most;
    };
    bool fits = true;
    if (attribute == "name") {
        object.SetName(value);
    } else if (attribute == "tag") {
        object.SetTag(value);
    } else if (attribute == "active") {
        fits = IsAnyOf(value, {"yes", "no", "true", "false"});
        object.SetActive(value == "yes" || value == "true");
    } else if (attribute == "at") {
        if ((fits = isNumbers(2, 3))) object.SetPosition({n[0], n[1], n[2]});
    } else if (attribute == "size") {
        if ((fits = isNumbers(2, 2))) object.SetSizeDelta({n[0], n[1]});
    } else if (attribute == "turn") {
        const int count = ReadNumbers(value, n);
        // One number turns about z, three give all the angles, and two are refused.
        if ((fits = count == 1 || count == 3)) object.SetAngles(count == 1 ? Vector3{0, 0, n[0]} : Vector3{n[0], n[1], n[2]});
    } else if (attribute == "scale") {
        const int count = ReadNumbers(value, n);
        // "1.2" scales all three directions alike; "2 3" leaves z at 1.
        if ((fits = count > 0))
            object.SetScale(count == 1 ? Vector3{n[0], n[0], n[0]} : Vector3{n[0], n[1], count == 2 ? 1 : n[2]});
    } else if (attribute == "anchor" || attribute == "pivot") {
        Vector2 from, to;
        // A pivot is a single point, so words or numbers that span a stretch, such as "fill", are
        // refused for it.
        fits = ReadAnchor(value, from, to) && (attribute == "anchor" || from == to);
        if (fits && attribute == "anchor") object.SetAnchors(from, to);
        if (fits && attribute == "pivot") object.SetPivot(from);
    } else if (attribute != "takes" || node != use.file->Root()) {
        return Fault(node, use, fmt::format("an object has no {}", attribute));
    }
    if (!fits) Fault(node, use, fmt::format("{}=\"{}\" can't be read", attribute, value));
}

// ---- Components ----

void TemplateBuilder::AddComponents(pugi::xml_node node, Use& use, SceneObject& object) {
    for (pugi::xml_node child : node.children())
        if (IsComponent(child)) AddComponent(child, use, object);
}

void TemplateBuilder::AddComponent(pugi::xml_node node, Use& use, SceneObject& object) {
    ComponentType* type = ComponentType::Named(node.name());
    if (!type || type->IsAbstract()) return Fault(node, use, fmt::format("there is no component {}", node.name()));
    Component& component = object.Add(*type);
    const auto find = [&](std::string_view name) -> const ComponentMember* {
        for (const ComponentMember& member : type->members)
            if (name == member.name) return &member;
        Fault(node, use, fmt::format("{} has no {}", type->name, name));
        return nullptr;
    };

    // Every reference gets a wish, written or not: without an attribute, the member's own name is
    // the path that is searched for.
    for (const ComponentMember& member : type->members)
        if (member.type) {
            pugi::xml_attribute path = node.attribute(member.name);
            wishes_.push_back({&component, &member, path ? Value(path, node, use).value_or("") : member.name, &use, node});
        }
    for (pugi::xml_attribute attribute : node.attributes()) {
        const ComponentMember* member = find(attribute.name());
        // References were handled above; find still runs for each attribute, so that a misspelt
        // one is reported.
        if (!member || !member->value) continue;
        if (auto value = Value(attribute, node, use)) Set(component, *member, Json(std::move(*value)), node, use);
    }
    const Json items = Record(node, use);
    for (pugi::xml_node child : node.children())
        if (child.type() == pugi::node_element && child == node.child(child.name())) {
            const ComponentMember* member = find(child.name());
            if (member && member->value) Set(component, *member, items[child.name()], child, use);
        }
}

void TemplateBuilder::Set(Component& component, const ComponentMember& member, const Json& value, pugi::xml_node node,
                          const Use& use) {
    // A new reader for each setting keeps the faults of one out of the message of another.
    JsonReader reader;
    reader.FromTemplate = true;
    if (reader.Part(*member.value, member.In(component), value, member.name) && reader.Faults.empty()) return;
    const std::string what = value.IsText() ? fmt::format("{}=\"{}\" can't be read", member.name, value.TextView())
                                            : fmt::format("{}", fmt::join(reader.Faults, ", "));
    Fault(node, use, fmt::format("{}: {}", component.Type().name, what));
}

// An element as a document: its attributes, and the elements inside it as lists.
Json TemplateBuilder::Record(pugi::xml_node node, Use& use) {
    // An element with text and no attributes becomes that text as it stands, without variables
    // being filled in.
    if (!node.first_attribute() && node.first_child().type() == pugi::node_pcdata) return Json(node.child_value());
    Json record = Json::Object();
    // A component's own attributes are its settings; an item inside it may have a capital as well.
    if (!IsComponent(node) || IsComponent(node.parent()))
        for (pugi::xml_attribute attribute : node.attributes())
            if (auto value = Value(attribute, node, use)) record.Set(attribute.name(), Json(std::move(*value)));
    for (pugi::xml_node child : node.children()) {
        if (child.type() != pugi::node_element) continue;
        // One element of a name is stored as it is, the second turns the entry into a list of
        // both, and later ones are added. Record itself never returns a list, so a list found here
        // always comes from this repetition.
        Json* others = record.Find(child.name());
        if (!others)
            record.Set(child.name(), Record(child, use));
        else if (others->IsList())
            others->Add(Record(child, use));
        else
            *others = Json::List({*others, Record(child, use)});
    }
    return record;
}
