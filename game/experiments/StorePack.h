#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

struct PackItemV2 {
    std::string name;
    int quantity = 0;
    int duration = 0;

    FIELDS((name, Style(EmptyAsNull)), quantity, duration)
};

// The store's choice by economy; the live events have one of their own (Zadivavor::RewardByUserType).
struct RewardByUserType {
    std::optional<PackItemV2> Default;
    std::optional<PackItemV2> BuyInUserItem;
    std::optional<PackItemV2> NoBuyInUserItem;
    std::optional<PackItemV2> NoBuyInUserWithLivesItem;

    FIELDS(Default, BuyInUserItem, NoBuyInUserItem, NoBuyInUserWithLivesItem)
};

struct OptionalItemCondition {
    std::string Type;     // "Event"
    std::string EventId;  // the live event that must be running

    FIELDS((Type, Style(EmptyAsNull)), (EventId, Style(EmptyAsNull)))
};

struct OptionalItem {
    std::optional<OptionalItemCondition> Condition;
    std::optional<::RewardByUserType> RewardByUserType;

    FIELDS(Condition, RewardByUserType)
};

// One thing in a pack. The first three members say what it is for this player, once the variants were looked at.
struct PackItem {
    std::string name;  // a reward name
    int quantity = 0;
    int duration = 0;  // seconds, of a timed reward
    std::optional<PackItemV2> BuyInUserItem;
    std::optional<PackItemV2> NoBuyInUserItem;
    std::optional<PackItemV2> NoBuyInUserWithLivesItem;
    std::optional<PackItemV2> DefaultItem;
    std::optional<PackItemV2> NoAdsOwnerItem;  // in place of days without ads, for players who never get ads
    List<OptionalItem> OptionalItems;

    FIELDS((name, Style(EmptyAsNull)), quantity, duration, BuyInUserItem, NoBuyInUserItem, NoBuyInUserWithLivesItem, DefaultItem,
           NoAdsOwnerItem, (OptionalItems, Style(EmptyAsNull)))
};

// A pack of the store, sold for money.
struct StorePack {
    std::string id;  // the in-app product
    std::string name;
    std::string LocalizationKey;
    bool isPopular = false;
    bool isBestValue = false;
    std::string price;
    int discount = 0;
    List<PackItem> items;

    FIELDS((id, Style(EmptyAsNull)), (name, Style(EmptyAsNull)), (LocalizationKey, Style(EmptyAsNull)), isPopular, isBestValue,
           (price, Style(EmptyAsNull)), discount, (items, Style(EmptyAsNull)))
};
