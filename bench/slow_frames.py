#!/usr/bin/env python3
"""Plays stories and tells which frames keep the main thread busy for too long once the splash is gone, and with what. Then the
seconds of play whose usual frame, the middle one of them all, is the most expensive.

  bench/slow_frames.py [--limit 16] [--window] [STORY...]     all of tests/journeys/ without one; JOBS=3 plays three at once

Build first (tools/build); PRESET=release measures that build. The time is the processor's, and a story with slow frames is
played up to three times, of which each frame's fastest counts: so a busy machine changes little. --window plays in real time on
the display, with all that the graphics card gets.
"""
import argparse, collections, concurrent.futures, os, pathlib, re, statistics, subprocess, tempfile

HOME = pathlib.Path(__file__).resolve().parent.parent
GAME = HOME / "build" / os.environ.get("PRESET", "game") / "dozarodev"
# What every frame goes through says nothing about it.
PLUMBING = re.compile(r"^(std::|void std::|__|_start|clone|libc|main|operator|Engine::|Journey::|Life::|Routine::|Go$|GoOn|Guard|"
                      r"FramesUntil|bool .*FramesUntil|Do$|Play$|PlayGuarded|PlayAllLives|RunCommand|Live$|Ref$|void Stage::|Stage::)")


def play(story, in_window):
    """Each frame by its place in the story: milliseconds, page faults, scene, and where the main thread was."""
    with tempfile.NamedTemporaryFile("r") as found:
        command = [GAME, "--journey", story, "--no-pictures", "--slow-frames", found.name] + ([] if in_window else ["--headless"])
        subprocess.run(command, cwd=HOME, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
        lines = [line.rstrip("\n").split("\t") for line in found]
    frames, count, life, latest = {}, collections.Counter(), 0, float("inf")
    for head, *looks in lines:
        milliseconds, at, faults, scene = head.split(" ", 3)
        isFirst = float(at) < latest  # the program's clock begins anew with each life
        life, latest = life + isFirst, float(at)
        count[life, at] += 1
        if scene != "SplashScreen" and not isFirst:  # a story that begins in a level has no splash: that frame stands for it
            frames[life, float(at), count[life, at]] = (float(milliseconds), int(faults), scene, looks)
    return frames


def measure(story, limit, in_window):
    """A story goes the same way each time, so whatever else the machine does only delays some frames of some plays."""
    frames = play(story, in_window)
    for _ in range(0 if in_window else 2):
        if max((frame[0] for frame in frames.values()), default=0) < limit:
            break
        frames |= {place: min(frames[place], frame) for place, frame in play(story, False).items() if place in frames}
    name, seconds = pathlib.Path(story).stem, collections.defaultdict(list)
    # What comes last of its time is the frame itself, after the answers that it got.
    for (life, at), frame in {place[:2]: frame for place, frame in frames.items()}.items():
        seconds[life, int(at), frame[2]].append(frame[0])
    slow = [(milliseconds, at, faults, scene, name, [look.split(" ") for look in looks])
            for (_, at, _), (milliseconds, faults, scene, looks) in frames.items() if milliseconds >= limit]
    usual = [(statistics.median(times), statistics.mean(times), at, scene, name)
             for (_, at, scene), times in seconds.items() if len(times) >= 30]
    return slow, sorted(usual, reverse=True)[:3]


def names(places):
    """The functions behind the program's own addresses, the innermost of those that were merged first."""
    offsets = sorted({place for place in places if place.startswith(GAME.name + "+")})
    answer = subprocess.run(["addr2line", "-Cfia", "-e", GAME], text=True, capture_output=True,
                            input="\n".join(offset.split("+")[1] for offset in offsets)).stdout.splitlines()
    found, current = collections.defaultdict(list), None
    for line in answer:
        if line.startswith("0x"):
            current = f"{GAME.name}+{int(line, 16):#x}"
            wants_name = True
        else:
            if wants_name:
                found[current].append(re.sub(r"\(.*", "", line.replace("(anonymous namespace)::", "")))
            wants_name = not wants_name
    return found


def main():
    options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    options.add_argument("--limit", type=float, default=16)
    options.add_argument("--window", action="store_true")
    options.add_argument("stories", nargs="*", default=sorted(map(str, (HOME / "tests/journeys").glob("*.journey"))))
    options = options.parse_args()
    with concurrent.futures.ThreadPoolExecutor(int(os.environ.get("JOBS", os.cpu_count()))) as pool:
        played = list(pool.map(lambda story: measure(story, options.limit, options.window), options.stories))
    frames = [frame for slow, _ in played for frame in slow]
    functions = names({place for *_, looks in frames for look in looks for place in look[1:]})
    for milliseconds, at, faults, scene, story, looks in sorted(frames, reverse=True, key=lambda frame: frame[0]):
        spent = collections.Counter()
        for time, *places in looks:
            # What stands highest in the list is the reason; what it calls follows.
            for name in {name for place in places for name in functions.get(place, [place]) if not PLUMBING.match(name)}:
                spent[name] += float(time)
        print(f"{milliseconds:.1f} ms, {faults} page faults  {story} at {at:.1f} s, {scene}")
        for name, time in spent.most_common(14):
            if time > milliseconds / 5:
                print(f"    {time:6.1f}  {name[:110]}")
    print(f"{len(frames)} frames took more than {options.limit:g} ms")
    for middle, mean, at, scene, story in sorted((second for _, usual in played for second in usual), reverse=True)[:20]:
        print(f"{middle:.3f} ms a frame, {mean:.3f} on average  {story} at {at} s, {scene}")


main()
