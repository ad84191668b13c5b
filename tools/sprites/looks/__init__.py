"""Draws how players look: avatars, frames, name plates and badges.

    cd tools/sprites
    python3 -m looks               writes them into content/sprites/
    python3 -m looks --look FILE   writes only a contact sheet

It draws with the shapes of `areas`. A sprite in Social/Edit Profile/ is named after its id."""
