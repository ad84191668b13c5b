"""How each area is known outside its picture, and what its tasks cost."""

from typing import NamedTuple


class Entry(NamedTuple):
    bundle: str
    bundle_id: str
    name: str  # saved with the player's progress, so it never changes
    slug: str  # of its tasks' texts
    stars: tuple


BUILT_IN = 3

CATALOGUE = dict(enumerate([
    Entry('castlearea', 'dozarodev', 'Castle', 'dozarodev', (1, 1, 1, 1, 2, 2)),
    Entry('thinkingarea', 'Ballroom', 'Thinking Room', 'throne_room', (1, 1, 1, 2, 3, 3, 3, 4)),
    Entry('meetingarea', 'zirazascastle', 'Meeting Room', 'living_room', (1, 2, 2, 2, 3, 4, 4, 4, 5)),
    Entry('pokerarea', 'GameRoom', 'Poker Night', 'game_room', (2, 2, 3, 3, 3, 3, 5, 5, 5, 5, 6)),
    Entry('gardenarea', 'Garden', 'Garden', 'solitaire_garden', (3, 3, 3, 4, 4, 5, 6, 6, 7, 7)),
    Entry('beacharea', 'BeachCafe', 'Water Sport', 'seaside_cafe', (3, 4, 4, 4, 5, 6, 7, 7, 7, 8)),
    Entry('terrecearea', 'Terrace', 'Terrace', 'sun_terrace', (4, 4, 4, 5, 6, 7, 7, 8, 8, 9)),
    Entry('clubarea_v2', 'Lounge', 'Club', 'club_house', (4, 4, 5, 5, 6, 7, 8, 8, 9, 9, 10)),
    Entry('libraryarea', 'Library', 'Library', 'library', (5, 5, 6, 6, 7, 9, 9, 10, 10, 11)),
    Entry('minigolfarea', 'MiniGolf', 'Mini Golf', 'mini_golf', (5, 6, 6, 7, 8, 9, 10, 11, 11, 12)),
    Entry('poolarea', 'PoolRoom', 'Pool Game', 'cue_club', (6, 7, 7, 8, 9, 10, 11, 12, 13, 14)),
    Entry('campsitearea', 'CampSite', 'Camp Site', 'camp_site', (6, 7, 8, 9, 10, 11, 13, 14, 15, 15)),
    Entry('bowlingarea', 'BowlingAlley', 'Bowling', 'strike_zone', (7, 8, 9, 10, 11, 12, 14, 15, 16, 16)),
    Entry('snackbararea', 'SnacksBar', 'Snacks Bar', 'snacks_bar', (8, 9, 10, 11, 12, 14, 15, 16, 17, 17)),
    Entry('tennisarea', 'TennisArea', 'Tennis', 'tennis_court', (9, 10, 11, 12, 13, 15, 16, 17, 18, 19)),
], 1))

# Tasks whose text stands under another's key. Where two tasks share a key, they must have the same text.
_BORROWED = {(3, 1): ('ballroom', 5), (3, 7): ('throne_room', 3), (11, 4): ('break_room', 6), (11, 5): ('mini_golf', 1),
             (13, 6): ('strike_zone', 7), (13, 7): ('strike_zone', 8), (13, 8): ('strike_zone', 6)}


def text_key(area, task):
    return 'upgrade_task_{}_task_{}'.format(*_BORROWED.get((area, task), (CATALOGUE[area].slug, task)))
