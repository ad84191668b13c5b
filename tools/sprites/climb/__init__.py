"""Draws the climb through Ziraza's castle: the lake, the participants' faces and what they say, and the ways of the crowds.

    cd tools/sprites
    python3 -m climb               writes the sprites of content/sprites/ZerirarCastle/ and the templates Lake and Gathering
    python3 -m climb --look FILE   writes only a contact sheet of the faces and emoticons

It draws with the shapes of `areas` and the faces of `looks`. `scenery.PLATFORMS` says where the platforms lie; all movements
follow from that."""
