#pragma once

#include "engine/data/Enum.h"

namespace FirebaseData {

// The downloadable castle areas. Players' records and addresses refer to them by these names and numbers.
ENUM(Bundles, Castle, ThroneRoom, LivingRoom, GameRoom, Garden, BeachCafe, Terrace, Lounge, Library, MiniGolf, PoolRoom, CampSite,
     BowlingAlley, SnacksBar, TennisArea, SpecialOffers, Level_150, Level_250, Level_350, Ballroom, BowlingAlleyArea, VIPRoom,
     SeasideCafe, BreakRoom, rooftop, studyarea, puttputt, Wildreness, CueClub, GreenSpace, ClayCourt, GameZone, NobleLounge,
     SkyDeck, TastyCorner, TheKingsCourt, VozudDance, GreenTable, thedoghousearea, thebedchamber, oldcastlearea, VozudQuarters,
     SandyShores, StrikeZone, DizezadazKeep, ChillZone, MiniJunction, TrainRoom, NewCastleArea, thinkingareav2, pokerareav2,
     libraryareav2, artstudio, beachhouse, clocktower, entrancearea, firestation, funfair, gymarea, iceskatingarea,
     kingsbedroomv2, movienight, movieset, safariarea, treehouse, weaponroom, dozarodev, sunterrace, exercisestudio, weaponvault,
     timetower, adventurekingdom, theislandescape, theeaselroom, icearena, sundownersafaris, stargazersperch, hangarbay,
     treetopretreat, zirazascastle, solitairegarden, gardenpatio, gardenareav3, meetingareav2, diamondhall, workshop,
     royalkitchen, strikezonev2, musicband, chillzonev2, excavationsite, kingsmuseum, gardenareav2, farmhouse, serenityspa,
     racingtrack, shipyard, yachtdeck, pizzeria, caravan, bootcamp, horsestable, zendojo, airport, skatepark, wintercottage,
     spacecenter, gamefactory, barbershop)

}
