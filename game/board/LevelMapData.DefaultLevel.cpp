#include "game/board/LevelMapData.h"

// Played when a level can't be: two windmills of leaning cards between two small hands.
const std::string_view LevelMapData::defaultLevel = R"json({"en":"MAP","data":{
"NumOfCards":24,
"CardPosition":["(100,140)","(200,110)","(-100,140)","(-200,110)","(100,-65)","(200,-35)","(-100,-65)","(-200,-35)",
"(50,37.5)","(-50,37.5)","(250,130)","(-250,130)","(250,-55)","(-250,-55)","(250,37.5)","(-250,37.5)","(0,110)","(0,-35)",
"(376,153.4)","(376,-78.4)","(380.7998,37.5)","(-376,153.4)","(-376,-78.4)","(-380.7998,37.5)"],
"CardRotation":[45,315,315,45,315,45,45,315,0,0,315,45,315,45,0,0,0,0,5.000001,355,0,355,5.000001,0],
"DependedOn":[{"index":0,"depend":[1,8,16]},{"index":1,"depend":[10,14]},{"index":2,"depend":[3,9,16]},{"index":3,"depend":[11,15]},
{"index":4,"depend":[5,8,17]},{"index":5,"depend":[12,14]},{"index":6,"depend":[7,9,17]},{"index":7,"depend":[13,15]},
{"index":8,"depend":[16,17]},{"index":9,"depend":[16,17]},{"index":10,"depend":[14]},{"index":11,"depend":[15]},
{"index":12,"depend":[14]},{"index":13,"depend":[15]},{"index":18,"depend":[20]},{"index":19,"depend":[20]},
{"index":21,"depend":[23]},{"index":22,"depend":[23]}],
"MapSequence":[-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2,-2],
"NumberOfDeckCards":10,"NML":-1,"HD":{"TC":-1,"NML":-1},"NML_EX":{"TC":7,"NML":2,"HD":{"TC":13,"NML":5}},"BBD":-1,"Version":1}})json";
