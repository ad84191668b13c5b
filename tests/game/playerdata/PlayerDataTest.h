#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/device/Device.h"
#include "engine/scene/Stage.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AllSections.h"

// A player record and a remote config to play with, on a device of their own at noon of 2026-03-10 (a Tuesday).
class PlayerDataTest : public testing::Test {
protected:
    std::string folder = std::filesystem::temp_directory_path() / ("player-" + std::to_string(getpid()));

    PlayerDataTest() {
        Device::Open(folder);
        Device::SetClock(DateTime(2026, 3, 10, 12, 0, 0, DateTime::Kind::Utc));
        auto object = SceneObject::Create("Player");
        object->Add<ServerConfig>();
        object->Add<FirebaseConfig>();
        Config().ConstantData = MakeShared<FirebaseData::Constants>();
        Config().LevelManipulationData = MakeShared<FirebaseData::LevelManipulation>();
        Config().EconomyData = MakeShared<FirebaseData::Economy>();
    }
    ~PlayerDataTest() override {
        Stage::ClearAll();
        std::filesystem::remove_all(folder);
    }

    static ServerDataConfig::ServerData& Record() { return *ServerConfig::Instance->ServerData; }
    static ServerDataConfig::ConstantUpdatedData& Constant() { return *Record().ConstantData; }
    static FirebaseData::StaticRemoteData& Config() { return *FirebaseConfig::Instance->FirebaseStaticData; }
};
