"""The record of a season, as the game's StampCollectionPack reads it."""

import json

from areas.files import SPRITE_TOOLS, english

BIG_FROM = 9  # a page has eight small places and four big ones


def stars_of(pack, stamp):
    """Later packs, and later stamps in a pack, are rarer. Both count from 1."""
    return 1 + int((stamp - 1) * .175 + (pack - 1) * .235)


def is_gold(pack, stamp):
    return stamp > 12 - (pack + 3) // 4


def auto_generate_stamp_id(pack, stamp):
    return f'c_s{pack:02}_i{stamp:02}'


def stamp_record(pack, order, name):
    id = auto_generate_stamp_id(pack, order)
    return {'Id': id, 'Order': order, 'StampName': english(name), 'StampImage': f'Stamps/{id}', 'Stars': stars_of(pack, order),
            'StampType': 'GOLD' if is_gold(pack, order) else 'SILVER', 'StampSize': 'BIG' if order >= BIG_FROM else 'SMALL'}


def packs():
    listed = json.loads((SPRITE_TOOLS / 'stamps/packs.json').read_text())
    if len(listed) != 12 or any(len(pack['Stamps']) != 12 for pack in listed):
        raise ValueError('a collection has twelve packs of twelve stamps')
    return [{'PackId': f'pack_{order}', 'PackOrder': order, 'PackName': english(pack['Name']), 'PackIcon': f'Stamps/pack_{order}',
             'PackTheme': pack['Theme'], 'Stamps': [stamp_record(order, *stamp) for stamp in enumerate(pack['Stamps'], 1)]}
            for order, pack in enumerate(listed, 1)]


def record(season):
    own, shared = f'StampSeasons/{season.folder}/', 'StampCollection/'
    return {
        'CollectionName': english(season.name), 'GrandCollectionName': english('Grand ' + season.name),
        'BadgeId': season.badge, 'GrandBadgeId': season.badge + '_Grand',
        'MotdDetails': {'StartMotdImage': own + 'start', 'EndMotdImage': own + 'end', 'PopupBg': 'kit/popup',
                        'PopupHeaderColor': season.header, 'TimerBg': 'kit/pill'},
        'HTPDetails': {'Reward': shared + 'prize', 'GrandReward': shared + 'grand_prize', 'CollectionBoard': shared + 'board'},
        'theme': {'MotdImage': own + 'garland', 'MotdBGImage': own + 'view', 'ThemeBg': own + 'wall', 'ThemePattern': own + 'wallpaper',
                  'CollectionGrandPriceImage': own + 'badge', 'GrandCollectionGrandPriceImage': own + 'grand_badge',
                  'GrandPrizeBG': shared + 'Office/dome', 'RedeemStarHUD': shared + 'Office/redeem',
                  'RedeemStarChest': shared + 'Chest_Boxes/Star_Chest_Box_03/icn_front_treasure', 'TimerBg': 'kit/pill',
                  'ProgressBarBg': 'kit/bar', 'CloseButtonImage': 'kit/close', 'InfoButtonImage': shared + 'Office/info'},
        'Packs': packs()}
