"""An area as its file describes it: tasks, and pieces from back to front."""

from dataclasses import dataclass, field

from .shapes import Drawing

WIDE, HIGH = 1280, 720  # how far the scenery reaches from the middle, for the widest and the tallest window
STAGE = -WIDE, -HIGH, WIDE, HIGH


@dataclass
class Piece:
    drawing: Drawing  # about its pivot
    x: float
    y: float
    task: 'Task | None' = None
    is_ruin: bool = False
    is_covered: bool = False
    comes: str = 'Pop'
    idle: str | None = None

    def placed(self):
        return self.drawing.at(self.x, self.y)


@dataclass(eq=False)
class Task:
    area: 'Area'
    text: str
    icon: Drawing | None = None  # where the first piece doesn't show it best

    def add(self, drawing, x=0, y=0, size=1, comes='Pop', idle=None):
        """Something that the task brings. Its origin goes to (x, y), and it comes and moves about that point."""
        self.area.pieces.append(Piece(Drawing(drawing).at(size=size), x, y, self, comes=comes, idle=idle))

    def pair(self, drawing, x, y, size=1, **motion):
        """At x, and mirrored at -x."""
        self.add(drawing, x, y, size, **motion)
        self.add(Drawing(drawing).flip(), -x, y, size, **motion)

    def ruin(self, drawing, x=0, y=0, size=1, covered=False):
        """Something that crumbles when the task is done, or stays until what the task brings has covered it."""
        self.area.pieces.append(Piece(Drawing(drawing).at(size=size), x, y, self, is_ruin=True, is_covered=covered))

    def mend(self, old, new, x=0, y=0, size=1, **motion):
        self.ruin(old, x, y, size)
        self.add(new, x, y, size, **motion)

    def cover(self, old, new):
        """For walls and floors: the new one fades in over the old."""
        self.ruin(old, covered=True)
        self.add(new, comes='Fade')

    def pieces(self):
        return [piece for piece in self.area.pieces if piece.task is self and not piece.is_ruin]

    def emblem(self):
        return self.icon or self.pieces()[0].drawing


@dataclass
class Area:
    number: int
    ambience: str
    tasks: list = field(default_factory=list)
    pieces: list = field(default_factory=list)

    def plan(self, *texts):
        """The tasks, in the order in which they are bought."""
        self.tasks = [Task(self, text) for text in texts]
        return self.tasks

    def fixed(self, drawing, x=0, y=0, size=1, idle=None):
        self.pieces.append(Piece(Drawing(drawing).at(size=size), x, y, idle=idle))

    def picture(self, built):
        """The whole area when so many tasks are done."""
        return Drawing(piece.placed() for piece in self.pieces
                       if not piece.task or (piece.task in self.tasks[:built]) != piece.is_ruin)
