#!/usr/bin/env python3
"""Draws the meadow of hard levels at dusk and that of super hard ones at night, from level/sky: tools/sprites/evenings.py"""
import re
from pathlib import Path

FOLDER = Path(__file__).resolve().parents[2] / 'content/sprites/level'
SKY = (FOLDER / 'sky.svg').read_text()

# What is left of the day's light in red, green and blue, and what the evening adds.
EVENINGS = {'dusk': ((.92, .78, .72), (22, 2, 40)), 'night': ((.34, .38, .56), (10, 14, 40))}


def darken(light, glow):
    def color(match):
        day = [int(match[1][i:i + 2], 16) for i in (0, 2, 4)]
        return '#' + ''.join(f'{min(255, round(part * by + more)):02x}' for part, by, more in zip(day, light, glow))
    return re.sub('#([0-9a-f]{6})', color, SKY)


for name, (light, glow) in EVENINGS.items():
    evening = darken(light, glow)
    for side, left in (('left', -360), ('right', 960)):
        half = re.sub("width='2640' height='1440' viewBox='-360 -180 2640 1440'", f"width='1320' height='1440' viewBox='{left} -180 1320 1440'",
                      evening, count=1)
        (FOLDER / f'{name}_{side}.svg').write_text(half)
