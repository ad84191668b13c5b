"""The stamp collection: twelve packs of twelve, each from plain to splendid."""

from dataclasses import dataclass

from areas.files import DOWNLOADS, SPRITE_TOOLS, save, save_record, square
from areas.places import (a01_castle, a02_thinking_room, a04_poker_night, a05_garden, a07_terrace, a08_club, a09_library,
                          a10_mini_golf, a12_camp_site,
                          a13_bowling, a14_snacks_bar)
from areas.svg import written

from .grounds import *
from .model import fitted

SIDE = 200


@dataclass
class Pack:
    name: str
    theme: str
    emblem: Drawing
    stamps: list

    def icon(self):
        """With a pale edge and a dark rim, so that it stands out on a cover of any colour."""
        emblem = fitted(Drawing(shape for shape in aloft(self.emblem).shapes if not shape.is_glow()), 174, 174)
        return Drawing([Shape(shape.strokes, pen=colour, body=shape.body + shape.rim + width)
                        for colour, width in ((NAVY, 15), (CREAM, 9)) for shape in emblem.shapes if shape.pen], emblem)

    def pictures(self):
        return [Drawing(ground(seed), subject).at(size=SIDE / 400)
                for seed, (_, ground, subject) in enumerate(self.stamps, len(self.name))]


def stands(name, ground, *parts):
    subject = fitted(Drawing(parts), 330, 322)
    foot = Drawing(shape for shape in subject.shapes if not shape.is_glow()).bounds()[1]
    return name, ground, subject.at(0, FLOOR - 14 - foot)


def floats(name, ground, *parts):
    return name, ground, fitted(aloft(Drawing(parts)), 316, 300).at(0, 6)


def perches(name, ground, bird):
    subject = fitted(bird, 310, 290).at(0, 14)
    foot = subject.bounds()[1] - bird.bounds()[1] * (subject.bounds()[3] - subject.bounds()[1]) / (bird.bounds()[3] - bird.bounds()[1])
    return name, ground, Drawing(Drawing(leaf(70).at(150, -8, 1, -30), bough('M-220 -34 Q0 14 220 -14', 22)).at(0, foot - 4), subject)


def bunch(*flowers):
    return Drawing(flower.at(-turn * .5, 0, 1 - abs(turn) / 110, turn) for flower, turn in zip(flowers, (20, -20, 0)))


_castle = Drawing(keep().at(0, 30), gatehouse().at(size=.9))

PACKS = [
    Pack('Royal Garden', 'GREEN', watering_can(), [
        stands('Watering Can', meadow(), watering_can()),
        stands('Tulips', meadow(DAWN), bunch(tulip(GOLD), tulip(PURPLE), tulip())),
        stands('Snail', forest(MINT, LEAF), snail()),
        floats('Ladybird', burst(SKY), leaf(170, LIME, .5).at(56, -64, 1, 42), ladybird().at(turn=-20)),
        stands('Daisies', meadow(), bunch(daisy(), daisy(90, PINK), daisy())),
        floats('Honeybee', meadow(DAWN), bee().at(turn=10)),
        floats('Strawberry', burst(MINT), strawberry().at(turn=-12)),
        floats('Butterfly', burst(LILAC), painted_butterfly().at(turn=14)),
        stands('Sunflower', meadow(), sunflower(130)),
        stands('Lemon Tree', room(CORAL), a07_terrace.lemon_tree()),
        stands('Rose Arch', meadow(DAWN), a05_garden.rose_arch()),
        stands('Greenhouse', meadow(SUNSET), a05_garden.greenhouse())]),
    Pack('Farmyard', 'RED', hen(), [
        stands('Chick', room(SKY), chick()),
        stands('Hay Bale', meadow(), hay_bale(), straw_hat(WOOD).at(16, 100, .7, -8)),
        stands('Pumpkin', meadow(DUSK), pumpkin()),
        stands('Hen', room(CORAL), nest([aloft(hen()).at(0, 4, 1.1)])),
        stands('Piglet', meadow(), pig(True)),
        stands('Sheep', meadow(DAWN), sheep()),
        stands('Scarecrow', meadow(SUNSET, (STRAW, OAK)), scarecrow()),
        stands('Beehive', forest(SKY, LEAF), beehive(), bee().at(-66, 140, .5, 10), leftward(bee(), 72, 120, .42)),
        stands('Dairy Cow', meadow(), cow()),
        stands('Rooster', burst(GOLD), rooster()),
        stands('Tractor', meadow(DAY, (STRAW, OAK)), tractor()),
        stands('Windmill', meadow(SUNSET), windmill())]),
    Pack('Tea Time', 'PINK', teapot(), [
        stands('Teacup', room(TEAL, ROYAL), cup().at(size=3),
               line('M-16 92 C-30 108 -2 112 -16 130 M14 92 C0 108 28 112 14 130', WHITE, 5), bloom(-2, 38, 14, PINK)),
        floats('Doughnut', burst(SKY), a14_snacks_bar.doughnut()),
        stands('Honey Pot', room(LILAC, PURPLE), honey_pot()),
        stands('Cupcake', room(MINT, BERRY), cupcake()),
        stands('Orange Juice', beach(), juice()),
        stands('Fruit Bowl', room(GOLD, TEAL), heaped_fruit()),
        stands('Milkshake', room(ROYAL, PINK), a14_snacks_bar.milkshake()),
        stands('Teapot', room(CORAL, BERRY), teapot()),
        floats('Ice Cream', burst(GOLD), a14_snacks_bar.cone().at(turn=-16)),
        stands('Cherry Cake', room(SKY, ROYAL), cake()),
        stands('Picnic', meadow(), parasol(TEAL, high=190, wide=240).at(30, 70), hamper()),
        stands('Party Cake', burst(PURPLE), a14_snacks_bar.tiered_cake())]),
    Pack('Seaside', 'BLUE', crab(), [
        stands('Seashell', beach(), scallop().at(turn=-10)),
        floats('Starfish', under_water(MINT, TEAL), badge(STAR, CORAL), dots(around(5, 33, first=90), 3, CREAM), face(9, 4, 3.4),
               smile(0, -5, 5)),
        stands('Bucket', beach(DAWN), pail(BERRY), starfish(GOLD).at(44, 10, .6)),
        floats('Life Ring', sea(), life_ring()),
        stands('Crab', beach(SUNSET), crab()),
        floats('Seagull', sea(), gull()),
        stands('Anchor', under_water(SKY, ROYAL), anchor().at(turn=10)),
        stands('Beach Hut', beach(DAWN), beach_hut(TEAL)),
        stands('Sandcastle', beach(), sandcastle()),
        stands('Seal', beach(DAWN), seal(), aloft(beach_ball()).at(54, 138, .8)),
        stands('Sailing Boat', sea(SUNSET), yacht()),
        stands('Lighthouse', sea(DUSK), flat('M0 205 L130 240 V170 Z', GLOW, .5).mirrored(), rock().stretch(2, 1).at(0, -40),
               lighthouse())]),
    Pack('Playtime', 'VIOLET', spinning_top(), [
        stands('Dice', room(GOLD), a04_poker_night.dice()),
        stands('Rubber Duck', sea(), a10_mini_golf.duck()),
        floats('Kite', meadow(), kite()),
        stands('Skittles', room(ROYAL), [a13_bowling.skittle().at(x, y) for x, y in ((-26, 12), (34, 12), (4, 4))],
               a13_bowling.bowl(-48, 22, PURPLE, 22)),
        floats('Dartboard', room(CORAL), a04_poker_night.dartboard()),
        stands('Spinning Top', room(PINK), spinning_top()),
        floats('Four Aces', burst(PINE),
               [card(suit).at(0, 100).at(turn=turn) for suit, turn in ((3, 33), (2, 11), (1, -11), (0, -33))]),
        stands('Teddy Bear', room(SKY), bear(FAWN), bow().at(0, 78, .8)),
        stands('Gumballs', burst(TEAL), a14_snacks_bar.gumballs()),
        stands('Chess', room(LILAC, INK), chessmen()),
        stands('Rocking Horse', room(MINT), rocking_horse()),
        stands('Toy Train', burst(ORANGE), locomotive(ROYAL), smoke().flip().at(70, 176, .7))]),
    Pack('Deep Forest', 'GREEN', fox(), [
        floats('Acorn', forest(GLOW, AMBER), acorn().at(turn=-16)),
        stands('Toadstool', forest(MINT, PINE), toadstool()),
        stands('Wood Mouse', forest(SKY, LEAF), mouse(holds=strawberry().at(size=.5))),
        stands('Frog', sea(DAWN), oval(0, 4, 84, 18, PINE), frog()),
        perches('Robin', forest(SKY, LEAF), songbird()),
        stands('Hedgehog', forest(GLOW, RUST), hedgehog(apple())),
        stands('Rabbit', meadow(), rabbit(holds=carrot())),
        stands('Squirrel', forest(MINT, LEAF), squirrel(acorn())),
        perches('Owl', starlit(ROYAL), owl()),
        stands('Fox', forest(LILAC, TEAL), fox()),
        stands('Brown Bear', forest(SKY, PINE), walking_bear()),
        stands('Stag', forest(GLOW, RUST), deer(True, '#b8703c'))]),
    Pack('Wintertime', 'TEAL', snowman(), [
        floats('Snowflake', burst(ROYAL), snowflake()),
        floats('Mittens', snow(), mitten().at(40, 0, 1, -12).mirrored()),
        stands('Hot Cocoa', room(TEAL, BERRY), cocoa()),
        stands('Lantern', snow(DUSK), lantern()),
        stands('Present', room(BERRY), present()),
        stands('Snowy Fir', snow(DAWN), snowy_pine(), badge(STAR, GOLD, 0, 282, 44)),
        floats('Ice Skate', burst(SKY), ice_skate().at(turn=12)),
        stands('Igloo', snow(NIGHT), igloo()),
        stands('Penguin', snow(DAWN), penguin(scarf=TEAL)),
        stands('Snowman', snow(), snowman()),
        stands('Polar Bear', snow(DUSK), walking_bear('#f8f8f4', '#e8e4dc')),
        stands('Sleigh', snow(NIGHT), sleigh())]),
    Pack('Music Hall', 'PINK', marching_drum(), [
        floats('Bell', burst(TEAL), bell()),
        floats('Melody', starlit(PURPLE), melody()),
        floats('Xylophone', room(SKY), xylophone()),
        stands('Drum', stage(ROYAL, GOLD), marching_drum()),
        floats('Guitar', burst(CORAL), a12_camp_site.guitar().at(turn=-36)),
        floats('Trumpet', burst(ROYAL), trumpet()),
        stands('Double Bass', stage(TEAL), a08_club.double_bass()),
        stands('Drum Kit', stage(PURPLE), a08_club.drum_kit()),
        stands('Jukebox', room(TEAL), a04_poker_night.jukebox()),
        stands('Gramophone', room(BERRY), gramophone(), a04_poker_night.notes().at(104, 130, .6)),
        stands('Golden Harp', starlit(ROYAL), harp()),
        stands('Grand Piano', stage(ROYAL), a08_club.grand())]),
    Pack('Ocean Deep', 'BLUE', clownfish(), [
        stands('Coral', under_water(WATER, ROYAL), coral(), fish().at(-56, 116, .24)),
        floats('Clownfish', under_water(MINT, TEAL), clownfish()),
        floats('Pufferfish', under_water(SKY, PURPLE), pufferfish()),
        floats('Jellyfish', under_water(ROYAL, NAVY), glow(0, 0, 150, PINK), jellyfish().at(turn=-12)),
        floats('Seahorse', under_water(MINT, PINE), seahorse()),
        floats('Sea Turtle', under_water(WATER, ROYAL), turtle().at(turn=18)),
        stands('Octopus', under_water(MINT, TEAL), octopus()),
        stands('Pearl', under_water(LILAC, PURPLE), oyster()),
        floats('Dolphin', sea(SUNSET), dolphin().at(turn=16)),
        floats('Submarine', under_water(ROYAL, NAVY), submarine().at(turn=8)),
        floats('Whale', under_water('#b8f0f8', WATER), whale().at(turn=8)),
        stands('Galleon', sea(DAWN), tall_ship())]),
    Pack('Faraway Lands', 'TEAL', toucan(), [
        perches('Parrot', forest(MINT, PINE), parrot()),
        stands('Monkey', forest(GLOW, LEAF), monkey(banana().at(size=.8))),
        stands('Camel', plains(DAY), camel()),
        stands('Zebra', plains(SUNSET), zebra()),
        perches('Toucan', forest(SKY, LEAF), toucan()),
        stands('Flamingo', sea(), flamingo()),
        stands('Panda', forest(MINT, LEAF), bamboo(400).at(-84, 0, .45).mirrored(), panda()),
        stands('Giraffe', plains(DAY), giraffe()),
        stands('Elephant', plains(DAWN), elephant()),
        stands('Pagoda', meadow(DAWN), blossom_tree().at(-150, -10, .6), blossom_tree(1).at(150, -10, .6), pagoda()),
        stands('Lion', plains(SUNSET), lion()),
        stands('Peacock', burst(PURPLE), peacock())]),
    Pack('Magic Tower', 'VIOLET', wizard_hat(), [
        stands('Candles', room(PURPLE), candelabra()),
        stands('Potion', starlit(TEAL), potion()),
        floats('Magic Wand', starlit(PURPLE), wand()),
        floats('Spell Book', burst(ROYAL), a09_library.open_book(), sparkles([(-30, 104, 30), (14, 126, 40), (50, 100, 22)], GLOW)),
        stands('Wizard Hat', starlit(PINK), wizard_hat()),
        stands('Black Cat', meadow(DUSK), kitten('#5a5878'), wizard_hat().at(-8, 142, .42, 10)),
        stands('Cauldron', forest(PURPLE, TEAL), cauldron()),
        stands('Telescope', meadow(NIGHT, (TEAL, NAVY)), a07_terrace.telescope()),
        stands('Crystal Ball', stage(NAVY, PURPLE), crystal_ball()),
        stands('Sea Serpent', sea(DAWN), a10_mini_golf.serpent()),
        stands('Unicorn', starlit(LILAC), rainbow().at(0, 60, .32), unicorn()),
        stands('Dragon', burst(BERRY), dragon(), coins([(-70, 0), (64, -4), (-92, 8), (0, -4)]))]),
    Pack('Royal Court', 'RED', crown(), [
        floats('Golden Key', burst(TEAL), key()),
        floats('Banner', room(SAND), banner(BERRY, wide=130)),
        floats('Coat of Arms', burst(ROYAL), sword().at(0, -10, .8, 40).mirrored(), arms()),
        stands('Goblet', room(PURPLE, BERRY), goblet()),
        floats('Diamond', starlit(BERRY), gem()),
        stands('Knight', room(ROYAL), a02_thinking_room.knight(), banner(BERRY).at(-150, 350, .9).mirrored()),
        stands('Fountain', meadow(), a01_castle.basin(), a01_castle.bowls(), a01_castle.jets()),
        stands('Treasure', starlit(TEAL), treasure_chest()),
        stands('Throne', stage(ROYAL, PURPLE), a02_thinking_room.seat()),
        stands('Crown', burst(PURPLE), solid(rect(0, -66, 140, 34, 17), BERRY), ball(-72, -58, 7, GOLD).mirrored(), crown()),
        stands('Castle', meadow(SUNSET), _castle),
        stands('The King', burst(ROYAL), monarch())]),
]


def write():
    folder = DOWNLOADS / 'bundles/stamps/sprites/Stamps'
    for number, pack in enumerate(PACKS, 1):
        save(folder / f'pack_{number}.svg', written(pack.icon(), square(SIDE)))
        for order, picture in enumerate(pack.pictures(), 1):
            save(folder / f'c_s{number:02}_i{order:02}.svg', written(picture, square(SIDE)))
    save_record(SPRITE_TOOLS / 'stamps/packs.json',
                [{'Name': pack.name, 'Theme': pack.theme, 'Stamps': [name for name, *_ in pack.stamps]} for pack in PACKS])
