#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/time/Task.h"

class Server;
struct Area;

// The words of stories that know the game; engine/Journey.h has the others.
//   player 120          makes the player one who came honestly to that level, and starts the game again
//   level 12            puts the player on that level, past its tutorials, and waits until it can be played
//   teach ROPE_CARD     the player has seen every tutorial but this one; opens its level, if it has one
//   play, play 4        plays the level by the game's own hints, to its end or for so many taps
//   breeze              wins the running level, with wild cards as presents; fails where not even they fit
//   match, draw         plays table cards for as long as one fits; draws one card
//   moves 4             fails unless that many have been made in this level
//   lose                draws the whole talon and plays on until nothing fits
//   home                by taps to the bare home screen: plays a running level to its end, claims and closes whatever opens
//   meet Rating         plays on, level after level, until something of this name or text is seen
//   begin, enter        by taps into the next level, or the running one: until it is seen; until it can be played
//   win 3               by taps from wherever the player is: plays until that many more levels are won, then `home`
//   win 3 joining       the same, and accepts the invitation of every event on the way
//   live 30             so many days of a person who plays three times a day, looks after everything and pays nothing; what
//                       came of each day is noted beside the story's pictures
//   live 30 buying      the same, and takes every offer
//   solve               by taps into the dog's daily puzzle, and plays until it is solved
//   build 3             from the bare home screen builds so many tasks of the castle by taps, with stars as a present
//   build-every-area    the same to the castle's end, with three pictures of each area
//   stamps 143          the running album has so many stamps, from its first on, and their packs' prizes are claimed
//   wander 7 120        with this seed, taps at random for so many seconds, then `home`; fails when the player can't get on
//   set ConstantData.TotolCoins 500      a member of the player's record, as JSON; a list's item goes by its number
//   expect ConstantData.TotolCoins 500   fails when it is anything else
//   notifications list                   prints the planned ones; `notifications have "castle"` fails when none says that
//   notifications on                     or off: the player changes it in the device's settings
//   notifications tap "castle"           the player is away until the next with this text comes, and comes back by tapping it
//   ads NoFill                           from now on both ad networks have this AdMishap (engine/outside/LocalAds.h), or None
//   ads ready                            waits until an ad for a reward is loaded; `ads watch` sits through the one that comes
//   consent DoNotSell                    the device moves to this PrivacyRegion, where the player hasn't been asked yet
//   variant no_buy_in_v2 control         of an experiment in backend/experiments, from the next start of the game on
//   buyin                                likewise: the player lives in the economy with a fee for each level
//   campaign welcome_gift                as the first line: an advertisement of that campaign has brought this install
//   test-downloads      first in a life: the server has tests/downloads too, and the castle the areas of tests/castle
//   payload SLUG JSON   a merge patch over what an experiment serves, from the next start on
//   events topbar sky_dash   as the first line: only these live events are served, by their slugs; or `events none`
//   gift coins=500,undo=2   the server sends the player a gift, which comes with the next start
//   trouble PATH cut    the next request for this path is cut, refused, damaged, has a wrong-sum, or is `slow 6` seconds
//   storm 7             with this seed, until this life ends: the network comes and goes, and every fourth request gets nonsense,
//                       a refusal or a late answer
//   label NAME failed   waits for an event's label, which must end as failed or downloaded
namespace Words {

// The last seven need the server that runs inside the game.
void LearnDownloads(Server& server);
void LearnStorm(Server& server);
void OnlyEvents(Server& server, const std::string& names);

// Changes the record and the preferences only; the game sees it when it starts or opens the next level.
void BringPlayerTo(int level);
void SpendStars();                             // on the castle, from its first task on
std::optional<Area> SourceOfArea(int number);  // its record, read from the content without a download
Task<> BecomePlayer(int level);                // the same once the game has started, and saved here and on the server

Task<> BuildWithOwnStars();  // as many of the castle's tasks as they pay

void CollectStamps(int count);

// A player who knows no feature but the level: each call is one tap on what stands in the way home, or into a level.
std::function<void()> Walk(bool intoLevel, bool joins);
bool IsAtHome();
bool IsInSight(std::string_view name);
bool TapIfReachable(std::string_view name);
bool TapOnward();  // the most welcome button that leads on without costing anything

Task<> Home();
Task<> Begin();
Task<> Enter();
Task<> Win(int levels, bool joins = false);
Task<> Wander(int seed, double seconds);

void Set(std::string_view path, const std::string& value);
std::string Get(std::string_view path);

}
