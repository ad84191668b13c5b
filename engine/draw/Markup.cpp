#include "engine/draw/Markup.h"

std::string Markup::Escape(std::string_view words) {
    std::string escaped;
    for (const char c : words) {
        if (c == '<')
            escaped += "<lt>";
        else
            escaped += static_cast<unsigned char>(c) < ' ' ? ' ' : c;
    }
    return escaped;
}
