import argparse

from areas.files import CONTENT, save
from areas.shapes import Drawing, flat, rect
from areas.svg import photograph, written

from . import crowds
from .emoticons import EMOTICONS
from .faces import FACES
from .scenery import PICTURES, quit_icon


def write():
    for name, (picture, frame) in PICTURES.items():
        save(CONTENT / f'sprites/ZerirarCastle/{name}.svg', written(picture, frame))
    for number, face in enumerate(FACES, 1):
        save(CONTENT / f'sprites/ZerirarCastle/Profile_Images/Profile_Icon-{number:02}.svg',
             written(face, (-100, -100, 100, 100), (124, 124)))
    for number, emoticon in enumerate(EMOTICONS):
        save(CONTENT / f'sprites/ZerirarCastle/Emoticons/Emoji_Board_{number}.svg', written(emoticon, (-70, -80, 70, 70)))
    save(CONTENT / 'sprites/reward_icons/Platform_icon.svg', written(quit_icon(), (-100, -80, 100, 120)))
    save(CONTENT / 'templates/ZerirarCastle/Lake.xml', crowds.lake())
    save(CONTENT / 'templates/ZerirarCastle/Gathering.xml', crowds.gathering())


def contact_sheet(file):
    cells = [face.at(size=.48) for face in FACES] + [emoticon.at(size=.66) for emoticon in EMOTICONS]
    sheet = Drawing(flat(rect(900, -1200, 1800, 1200), '#58c4ee'),
                    (cell.at(50 + i % 18 * 100, -50 - i // 18 * 100) for i, cell in enumerate(cells)))
    photograph(written(sheet, (0, -1200, 1800, 0)), file)


parser = argparse.ArgumentParser()
parser.add_argument('--look', metavar='FILE')
look = parser.parse_args().look
contact_sheet(look) if look else write()
