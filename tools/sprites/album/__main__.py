from areas.files import CONTENT, DOWNLOADS, frame_of, save, save_record, save_sprite

from . import office, paper, parcels, seasons
from .records import record

SPRITES = CONTENT / 'sprites/StampCollection'


def draw(file, drawing, wide, high, x=0, y=0, slices=None):
    """The part of that size about (x, y)."""
    save_sprite(file, drawing, frame_of(wide, high, x, y), slices=slices)


def write_paper():
    for name, metal in (('silver', paper.SILVER), ('gold', paper.BRASS)):
        draw(SPRITES / f'frame_{name}', paper.stamp_frame(metal), *paper.STAMP)
        draw(SPRITES / f'back_{name}', paper.stamp_back(metal), *paper.STAMP)
    draw(SPRITES / 'missing', paper.missing(), 200, 200)
    draw(SPRITES / 'star_gold', paper.rating_star('#ffcf3f'), 112, 112, y=4)
    draw(SPRITES / 'star_gray', paper.rating_star('#c9cbdc'), 112, 112, y=4)
    draw(SPRITES / 'header_cloth', paper.header_cloth(), 560, 128, slices='130 50 130 58')
    draw(SPRITES / 'header_trim', paper.header_trim(), 560, 128, slices='130 50 130 58')
    for name, colour in paper.THEMES.items():
        draw(SPRITES / f'Themes/cover_{name}', paper.cover(colour), 244, 232)
        draw(SPRITES / f'Themes/album_{name}', paper.open_album(colour), 1720, 900)
        draw(SPRITES / f'Themes/name_{name}', paper.name_plate(colour), 198, 68)


def write_parcels():
    for rank, (name, colour) in enumerate(parcels.ENVELOPES.items(), 1):
        for part, drawing in parcels.envelope_parts(rank, colour).items():
            draw(SPRITES / f'Envelope/{name}_Envelope/{part}', drawing, *parcels.ENVELOPE)
    draw(SPRITES / 'Envelope/tag', parcels.gold_tag(), 130, 220)
    for name, look in parcels.CHESTS.items():
        for part, drawing in parcels.chest_parts(look).items():
            draw(SPRITES / f'Chest_Boxes/{name}/{part}', drawing, *parcels.CHEST)


def write_office():
    for name, drawing, *frame in (
            ('room', office.room(), 2560, 1440), ('cabinet', office.cabinet_(), 1280, 1440, 0, 60), ('counter', office.counter(), 1080, 540, -164, -230),
            ('dome', office.dome(), 300, 350, 0, 150), ('redeem', office.redeem_board(), 512, 170), ('info', office.info_button(), 100, 104),
            ('letters', office.letters(), 150, 60, 0, 6), ('owl_body', office.owl_body(), 250, 220, 0, 100),
            ('owl_head', office.owl_head(), 250, 220, 0, 80), ('owl_eyes', office.owl_eyes(), 130, 50), ('owl_wing', office.owl_wing(), 170, 180, 55, -60)):
        draw(SPRITES / f'Office/{name}', drawing, *frame)
    draw(SPRITES / 'stamps', office.fan_of_stamps(), 400, 240)
    draw(SPRITES / 'board', seasons.board(), 450, 320)
    draw(SPRITES / 'prize', seasons.prize('Grand_ChestBox_Gold'), *parcels.CHEST)
    draw(SPRITES / 'grand_prize', seasons.prize('Grand_ChestBox_Crystal'), *parcels.CHEST)
    draw(SPRITES / 'ended', *seasons.SEASONS[0].sprites()['end'])


def write_season(season):
    bundle = DOWNLOADS / f'bundles/stamps_{season.folder.lower()}'
    for name, picture in season.sprites().items():
        draw(bundle / f'sprites/StampSeasons/{season.folder}/{name}', *picture)
    save_record(bundle / f'records/{season.name}.json', record(season))
    save(bundle / 'bundle.json', '{"Needs": ["stamps"]}\n')


write_paper()
write_parcels()
write_office()
for one in seasons.SEASONS:
    write_season(one)
