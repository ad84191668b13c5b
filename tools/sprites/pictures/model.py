"""What the files of weeks and of stamp packs fill in."""

from dataclasses import dataclass, field

from areas.shapes import Drawing


@dataclass
class Puzzle:
    title: str
    trivia: str
    drawing: Drawing


@dataclass
class Week:
    name: str
    title: str
    colour: str
    motif: Drawing
    puzzles: list = field(default_factory=list)

    def add(self, title, trivia, *parts):
        """The parts are from back to front."""
        if len(title) > 22 or len(trivia) > 100:
            raise ValueError(f'The board has no room for the texts of "{title}"')
        self.puzzles.append(Puzzle(title, trivia, Drawing(parts)))


def fitted(drawing, wide, high):
    """As large as a box about the origin allows. Glows may reach beyond it."""
    left, bottom, right, top = Drawing(shape for shape in drawing.shapes if not shape.is_glow()).bounds()
    return drawing.at(-(left + right) / 2, -(bottom + top) / 2).at(size=min(wide / (right - left), high / (top - bottom)))
