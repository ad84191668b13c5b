"""The templates in which many faces move: who stands where on each platform, and how they get there."""

from .scenery import CANNON, DOOR, PLATFORMS

HEADING = '<!-- Written by tools/sprites/climb. {} -->'
# Places on a deck, from its middle. The first climbers stay longest; the last five are seen only on the quay.
CLIMBERS = ((-36, 62), (36, 62), (-104, 56), (104, 56), (0, 34), (-68, 30), (68, 30), (-136, 26), (136, 26),
            (-200, 24), (200, 24), (-160, -14), (160, -14), (-92, -22))
DROPPERS = ((-142, 2), (142, 2), (-80, -8), (80, -8))
USER = (0, 0)
BUBBLES = ((-205, 120), (-110, 225), (0, 135), (110, 225), (205, 120))
FACE, OWN_FACE = .44, .6  # of a portrait
BALL_FROM = 3, 4
TOP = len(PLATFORMS) - 1


def curve(*keys):
    """Each is a time and its values."""
    return ' '.join(f'{round(time, 2):g}:' + ' '.join(f'{round(value, 2 if abs(value) < 3 else 0):g}' for value in values) for time, *values in keys)


def key(of, **curves):
    return f'<key of="{of}" ' + ' '.join(f'{name}="{value}"' for name, value in curves.items()) + '/>'


def sound(at, name):
    return f'<event at="{at:g}" call="PlayAnimSound({name})"/>'


def state(name, time, lines, more=''):
    return [f'<state name="{name}" time="{time:g}"{more}>', *indented(lines), '</state>']


def indented(lines):
    return ['  ' + line for line in lines]


def element(head, *parts):
    return [f'<{head}>', *indented(line for part in parts for line in ([part] if isinstance(part, str) else part)), f'</{head.split()[0]}>']


def spot(platform, place):
    x, y, size = PLATFORMS[platform]
    return x + place[0] * size, y + (place[1] + 16) * size, size


def portrait(name, scale, more=''):
    return f'<use template="Social/Portrait" name="{name}" scale="{scale}"{more}/>'


# Movements

def idle(platform, places, name):
    """Each bounces in its own time."""
    keys = []
    for i, place in enumerate(places):
        x, y, size = spot(platform, place)
        start = .05 + i * 7 % 11 * .15
        keys.append(key(f'{name}{i}', at=curve((start, x, y), (start + .25, x, y + 9), (start + .5, x, y)), scale=size))
    return state('Entry_Idle' if platform == 0 else f'Platform_{platform}_Idle', 2.2, keys, ' loop="yes"')


def hop(of, start, seconds, source, goal, height):
    (x0, y0, size0), (x1, y1, size1) = source, goal
    way = [(start + seconds * t, x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + 4 * height * t * (1 - t)) for t in (0, .2, .5, .8, 1)]
    end = start + seconds
    return key(of, at=curve(*way), scale=curve((start, size0, size0), (start + seconds * .3, size1 * .94, size1 * 1.1),
                                               (end, size1, size1), (end + .08, size1 * 1.14, size1 * .84), (end + .2, size1, size1)))


def climbers():
    places = (*CLIMBERS, USER)
    states = [line for platform in range(TOP + 1) for line in idle(platform, places, 'Up')]
    door = DOOR[0], DOOR[1] + 50, 0
    entry = [hop(f'Up{i}', .3 + i * .09, .45, door, spot(0, place), 70) for i, place in enumerate(places)]
    entry += [sound(.1, 'DOOR_UNLOCK')] + [sound(at, 'PLAYER_JUMP') for at in (.4, .9, 1.55)]
    states += state('Entry_Anim', 2.25, entry, ' next="Entry_Idle"')
    for goal in range(1, TOP + 1):
        jumps = [hop(f'Up{i}', .05 + (i + 1) % len(places) % 10 * .07, .65, spot(goal - 1, place), spot(goal, place), 150)
                 for i, place in enumerate(places)]
        states += state(f'Platform_{goal}_Jump', 1.6, jumps + [sound(at, 'PLAYER_JUMP') for at in (.05, .3, .55)], f' next="Platform_{goal}_Idle"')
    faces = [f'<object name="Up{i}"> {portrait("Climber", FACE)} </object>' for i in range(len(CLIMBERS))]
    return element('object name="SuccessPlayers"', element('Animator', states), faces,
                   f'<object name="Up{len(CLIMBERS)}"> <use template="ZerirarCastle/OwnFace" name="SuccessUser" scale="{OWN_FACE}"/> </object>')


def fall(platform, i, place):
    """Up in fright, into the water, up again in a ring, and away."""
    x, y, size = spot(platform, place)
    is_swept = platform in BALL_FROM
    start = .5 + (150 - place[0]) * .0012 if is_swept else .2 + i * .09
    wet = start + .55
    u, v = x + (place[0] * .2 - (40 if is_swept else 0)) * size, PLATFORMS[platform][1] - (135 if platform == 0 else 100 if is_swept else 50) * size
    spin = 360 if place[0] <= 0 or is_swept else -360
    return [key(f'Down{i}', at=curve((start, x, y), (start + .22, (x + u) / 2, y + 80), (wet, u, v), (wet + .12, u, v - 26), (wet + .4, u, v + 16),
                                     (wet + .6, u, v + 4), (2.1, u - 8, v + 12), (2.4, u - 14, v - 14)),
                turn=curve((0, 0), (start * .4, 8), (start * .7, -8), (start, 0), (wet, spin), (wet + .5, spin + 10), (2.4, spin - 8)),
                scale=curve((wet, size), (wet + .12, size * .5), (wet + .4, size * .92), (2.1, size * .92), (2.4, 0))),
            key(f'Ring{i}', active=f'0:no {wet + .15:.2f}:yes'), key(f'Splash{i}', at=f'{u:.0f} {v - 20:.0f}', active=f'0:no {wet:.2f}:yes')]


def ball(platform):
    x, y, _ = PLATFORMS[platform]
    mouth = CANNON[0] - 76, CANNON[1] + 76
    way = (0, *mouth), (.22, (mouth[0] + x + 170) / 2, mouth[1] + 110), (.5, x + 170, y + 44), (.9, x - 170, y + 44), (1.15, x - 260, y - 50), (1.5, x - 290, y - 40)
    return [key('Ball', active='0:yes', at=curve(*way), turn='0:0 1.5:900 line', scale='0:0.3 0.2:1 1.2:1 1.5:0'), key('Smoke', active='0:yes'),
            sound(0, 'FIRE_SHOOT')]


def droppers():
    places = (*DROPPERS, USER)
    states = [line for platform in range(TOP + 1) for line in idle(platform, places, 'Down')]
    for platform in range(TOP):
        lines = [line for i, place in enumerate(places) for line in fall(platform, i, place)] + (ball(platform) if platform in BALL_FROM else [])
        lines += [sound(.1, 'ZERIRAR_GASP'), sound(1.05 if platform in BALL_FROM else .75, 'PLAYER_DIVE_WATER'), sound(1.25, 'PLAYER_DIVE_WATER')]
        states += state('Entry_Platform_fall' if platform == 0 else f'Platform_{platform}_Sink', 2.4, lines)

    def dropper(i, face, ring):
        return [f'<object name="Down{i}"> {face} <object name="Ring{i}" at="0 {-42 * ring:g}" scale="{ring}" active="no"> <Image sprite="ZerirarCastle/swim_ring"/> </object> </object>',
                f'<use template="ZerirarCastle/Splash" name="Splash{i}" active="no"/>']

    own = element('object name="FailedUser"', '<PlayerLook/>', dropper(len(DROPPERS), portrait('Portrait', OWN_FACE), 1.05))
    return element('object name="FailedPlayers"', element('Animator', states),
                   element('object name="FailedPlayersParent" active="no"', *(dropper(i, portrait('Dropper', FACE), .8) for i in range(len(DROPPERS))), own),
                   f'<object name="Smoke" at="{CANNON[0] - 80} {CANNON[1] + 78}" active="no"> <Particles sprite="kit/circle" burst="12" speed="60 220" drag="0.9" life="0.4 0.7" size="30 60"/> </object>',
                   '<object name="Ball" active="no"> <Image sprite="ZerirarCastle/ball"/> </object>')


def bubbles():
    states = state('Rest', .01, [key(f'Says{i}', scale=0) for i in range(len(BUBBLES))])
    for platform in range(TOP):
        x, y, _ = PLATFORMS[platform]
        keys = [key(f'Says{i}', at=f'{max(x + u, -800)} {y + v}', scale=curve((i * .06, 0), (i * .06 + .2, 1.12), (i * .06 + .3, 1), (2.2, 1), (2.4, 0)))
                for i, (u, v) in enumerate(BUBBLES)]
        states += state('Entry_Platform_Appear' if platform == 0 else f'Platform_{platform}_Appear', 2.4, keys + [sound(.05, 'POP')])
    return element('object name="Bubbles"', element('Animator', states),
                   [f'<object name="Says{i}"> <use template="ZerirarCastle/Bubble" name="Bubble" active="no"/> </object>' for i in range(len(BUBBLES))])


def lake():
    floating = list(enumerate(PLATFORMS))[1:TOP]
    rafts = [f'<use template="ZerirarCastle/Platform" name="Platform" number="{i}" at="{x} {y}" scale="{size}"/>'
             for i, (x, y, size) in floating]
    rewards = [f'<use template="ZerirarCastle/OptionalReward" name="OptionalReward" at="{x} {y + 50}" scale="{size}" active="no"/>'
               for _, (x, y, size) in floating]
    buttons = [f'<object name="PlatformButton{i}" at="{x} {y + 10}" size="{350 * size:g} {170 * size:g}"> <Button tap="OnPlatformClick({i})"/> </object>'
               for i, (x, y, size) in enumerate(PLATFORMS[:TOP])]
    door = DOOR[0], DOOR[1] - 4
    doors = [f'<use template="ZerirarCastle/Door" name="ClosedEntryDoor" at="{door[0]} {door[1]}"/>',
             f'<use template="ZerirarCastle/Door" name="EntryDoor" at="{door[0]} {door[1]}" active="no"/>']
    root = element('object', '<AnimationAudioManager/>', doors, rafts, rewards, climbers(), droppers(), bubbles(), element('object name="PlatformButtons"', buttons))
    return '\n'.join([HEADING.format('All that floats, jumps and falls between the gate and the castle.'), *root, ''])


def gathering():
    """Rows from the back; the nearer to the player, the sooner they come."""
    places = [(x * 128 + shift, y) for y, shift, xs in ((130, 0, range(-4, 5)), (50, 64, range(-5, 5)), (-34, 0, (-5, -4, -3, -2, -1, 1, 2, 3, 4, 5)))
              for x in xs]
    order = sorted(places, key=lambda place: abs(place[0]) + place[1] * 1.5)
    faces = [f'<object at="{x} {y - x * x // 9000}" turn="{-x // 70}"> <PopIn delay="{.3 + 2.2 * (order.index((x, y)) / len(order)) ** .6:.2f}"/> {portrait("Player", .78)} </object>'
             for x, y in places]
    return '\n'.join([HEADING.format('The crowd that gathers around the player.'),
                      *element('object', faces, '<use template="ZerirarCastle/OwnFace" name="User" at="0 -50" scale="1.15"/>'), ''])
