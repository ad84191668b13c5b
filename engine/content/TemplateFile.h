#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

// One template as it is written. Only the files that build templates include this.
class TemplateFile {
public:
    struct Variable {
        std::string name, value;
        bool isNeeded = true;
    };

    // Null when there is no such file. Most are used by many templates, so they are kept.
    static std::shared_ptr<const TemplateFile> Find(const std::string& path);
    static void Forget(std::string_view path);
    static void ForgetAll();

    std::string path;
    std::vector<Variable> takes;
    std::string fault;  // when it is no proper XML
    size_t faultAt = 0;

    pugi::xml_node Root() const { return document.document_element(); }
    std::string Place(ptrdiff_t offset) const;  // "content/templates/kit/Button.xml:12"

private:
    static std::shared_ptr<const TemplateFile> Read(const std::string& path);

    std::string text;
    pugi::xml_document document;
};
