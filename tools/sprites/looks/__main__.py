import argparse

from areas.files import SPRITES, frame_of, save_sprite, square
from areas.shapes import Drawing, flat, rect
from areas.svg import photograph, written

from .avatars import AVATARS, SIDE
from .frames import BADGES, FRAMES, OPENING, PLATES, REACH, twinkle
from .screens import PICTURES


def write():
    for side, pictures in ((SIDE, AVATARS), (REACH, FRAMES), (128, BADGES)):
        for name, picture in pictures.items():
            save_sprite(SPRITES / f'Social/Edit Profile/{name}', picture, square(side))
    for name, plate in PLATES.items():
        save_sprite(SPRITES / f'profile/plate_{name}', plate, (-80, -32, 80, 32), slices='44 31 44 31')
    for name, (picture, wide, high) in PICTURES.items():
        save_sprite(SPRITES / f'profile/{name}', picture, frame_of(wide, high))
    save_sprite(SPRITES / 'profile/twinkle', twinkle(), square(100))


def contact_sheet(file):
    avatars, frames = list(AVATARS.values()), list(FRAMES.values())
    cells = avatars + [Drawing(avatar.at(size=(OPENING + 8) / SIDE), frame).at(size=1.1) for avatar, frame in zip(avatars, frames)]
    cells += [*BADGES.values(), *PLATES.values()]
    sheet = Drawing(flat(rect(770, -1100, 1540, 1100), '#fdf1d8'),
                    (cell.at(110 + i % 7 * 220, -110 - i // 7 * 220) for i, cell in enumerate(cells)))
    photograph(written(sheet, (0, -1100, 1540, 0)), file)


parser = argparse.ArgumentParser()
parser.add_argument('--look', metavar='FILE')
look = parser.parse_args().look
contact_sheet(look) if look else write()
