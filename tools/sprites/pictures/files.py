"""Where the pictures go."""

import json
from pathlib import Path

SPRITE_TOOLS = Path(__file__).resolve().parents[1]
DOWNLOADS = SPRITE_TOOLS.parents[1] / 'content/downloads'


def square(side):
    return -side / 2, -side / 2, side / 2, side / 2


def english(text):
    return {'en': text}


def save(file, text):
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text)


def save_record(file, record):
    save(file, json.dumps(record, indent=2) + '\n')
