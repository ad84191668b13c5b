"""Draws the castle's areas, and writes all that the game knows of them: sprites, scene, record, icons, texts and list entry.

    cd tools/sprites
    python3 -m areas                 writes every area into content/
    python3 -m areas 2 5             only these
    python3 -m areas 5 --look DIR    writes only DIR/5.png: finished; below it ruined and half built; below them the task icons

An area is one file in `places/`, with a row in `catalogue.py`. `places/a03_meeting_room.py` is a room to learn from, and
`places/a05_garden.py` a place in the open.

    area = Area(3, 'Hearth')                                   its number and its sound: Garden, Hearth, Shore or Night
    walls, seats = area.plan('Paper the walls', 'Add a sofa')  the tasks, in the order in which they are bought
    area.fixed(drawing, x, y)                                  from here on, the order of the calls is from back to front
    walls.cover(old, new)
    seats.ruin(dust_sheet(), 0, -200)
    seats.add(sofa(TEAL), 0, -200, size=1.2, comes='Drop')     also `pair` and `mend`; the first piece is the task's icon

`comes` is Pop, Drop or Fade. `idle` is Sway, Bob, Flicker, Spin or Drift, about the drawing's origin.

The stage has its origin in the middle and y upwards. Most windows show 1920 by 1080, and scenery reaches to WIDE and HIGH. Icons
cover |x| > 640, the header y > 420 and the footer y < -330, so what a task brings belongs in between.

`shapes.py` has outlines (`rect`, `ellipse`, `arch`, `turned`, SVG's capitals), paints that derive rim and light from one colour
(`solid`, `curved`, `rod`, `flat`, `line`), bodies (`box`, `block`, `drum`, `ball`, `puff`) and `Drawing`, which takes any
nesting of them and is placed with `at`, `flip` and `mirrored` and cut with `inside`. `stock/` has the things that several areas
use. Unless its text says otherwise, a thing stands on its origin, and is seen from the front and a little from above
(`TILT`)."""
