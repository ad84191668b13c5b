import json
import shutil

from areas.files import CONTENT, frame_of, save
from areas.svg import written

from .pieces import of_theme, shared, splash_of
from .props import dark
from .themes import THEMES

FOLDERS = {'XLEvent': 'XL_Event'}
OTHER_NAMES = {('XLEvent', 'HeaderBG'): 'Season_popup/Header'}  # sky dash wears it too


def svg(picture):
    text = written(picture.drawing, frame_of(picture.wide, picture.high, y=picture.y))
    return text.replace("'>", f"' data-slice='{picture.slices}'>", 1) if picture.slices else text


def words_of(theme, title):
    begins, ends = theme.words
    return dict(HeaderTitle=title, Ftue1Text=f'Welcome to the {title}! Win levels to collect diamonds and unlock rewards.',
                EventStartContentText=f'{begins} Win levels to collect diamonds and unlock rewards all month long.',
                EventEndContentText=f'{ends} A new ball begins soon!', HTPCollectInfo='Win levels to collect diamonds!',
                VIPRewardsMessge=f'You are a guest of honour at the {title}!')


def write_theme(theme, title):
    is_built_in = theme.name in ('GrandBall', 'XLEvent')
    root = CONTENT if is_built_in else CONTENT / f'downloads/bundles/pass_{theme.name}'
    folder = f'MonthlyPass/{FOLDERS.get(theme.name, theme.name)}'
    shutil.rmtree(root / 'sprites' / folder, ignore_errors=True)
    record, names = {name: {'en': text} for name, text in words_of(theme, title).items()}, {}
    for name, picture in of_theme(theme).items():
        text = svg(picture)
        record[name] = names.setdefault(text, f'{folder}/{OTHER_NAMES.get((theme.name, name), name)}')
        save(root / f'sprites/{record[name]}.svg', text)
    record |= dict(GemImage=record['Gem'], BonusBankAmountFontColor=dark(theme.wall, .4))
    save(root / ('Themes' if is_built_in else 'records') / f'{theme.name}.json', json.dumps(record, indent=2) + '\n')
    if not is_built_in:
        for name, picture in splash_of(theme).items():
            save(CONTENT / f'sprites/splash/{theme.name}/{name}.svg', svg(picture))


titles = json.loads((CONTENT / 'strings/en.json').read_text())['monthly_pass']
for one in THEMES:
    write_theme(one, titles.get(one.name, titles['GrandBall']))
for piece, drawn in shared().items():
    save(CONTENT / f'sprites/MonthlyPass/{piece}.svg', svg(drawn))
