"""Draws the jigsaw's pictures and the stamps, and writes them with their titles into content/downloads/.

    cd tools/sprites
    python3 -m pictures                writes everything; after a change to the stamps' names, run `python3 -m album` too
    python3 -m pictures --look DIR     writes only contact sheets: one for each week, the stamps, and the icons and frames

A week is a file in `weeks/` with six scenes, named in `jigsaw.THEMES`. A scene lists its parts from back to front, on a stage from
-600 to 600 across and from 0 to 800 upwards. A stamp is a line in `stamps.py`: a name, a ground and a subject, which is fitted in.
Both are composed from `stock/`, with the outlines and paints that `areas/` explains."""
