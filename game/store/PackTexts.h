#pragma once

#include <string>

#include "engine/outside/Purchases.h"

struct PackItem;
struct StorePack;

// How packs and their prices are written, wherever they are offered. `product` is none where the service doesn't list it.
namespace PackTexts {

std::string Title(const StorePack& pack);
std::string Discount(const StorePack& pack);  // "60% OFF"

// The service's price, else the `fallback`, without ".00" and with the currency in its own font
std::string Price(const Purchases::Product* product, const std::string& fallback = "");
// What it would cost without the pack's discount
std::string OldPrice(const Purchases::Product* product, const StorePack& pack);
std::string Doubled(const std::string& price);

// "x3", "2h", "LIFETIME"; coins as "12K", or with every digit
enum class Coins { Short, InFull };
std::string Count(const PackItem& item, Coins coins);

}
