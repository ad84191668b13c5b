#include "engine/data/Names.h"

#include <gtest/gtest.h>

TEST(Names, OfOperationsAreReadFromWhatTheCompilerWrites) {
    const std::pair<const char*, const char*> names[] = {
        {"Task<> Wheel::Turn(int)", "Wheel.Turn"},
        {"Task<std::optional<std::function<void (int)>>> Fair::Wheel::Turn(std::string) const", "Wheel.Turn"},
        {"virtual const std::string &(anonymous namespace)::Wheel::Name()", "Wheel.Name"},
        {"Task<> (anonymous namespace)::Turn()", "Turn"},
        {"auto Wheel::OnTap()::(anonymous class)::operator()(int) const", "Wheel.OnTap"},
        {"void Row<Wheel>::Fill(T) [T = Wheel]", "Row.Fill"},
        {"Wheel::Wheel()", "Wheel.Wheel"},
        {"", ""},
    };
    for (const auto& [written, name] : names) EXPECT_EQ(OperationName(written), name);
}
