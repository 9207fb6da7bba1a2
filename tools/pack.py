#!/usr/bin/env python3
"""Packs the sample's files into the resource packages that the client opens.

  pack.py OUTPUT SOURCE...

A source is a folder, whose files keep their paths below it, or NAME=FILE for a single file under another name; a
later source wins. A package is written again only when one of its files changed.
"""
import os
import sys

HEAVY = (".png", ".ogg", ".wav", ".mp4", ".ttf", ".ttc")


def package_of(name):
    """What start-up and the logo need comes first; pictures and sounds make up the largest package."""
    if name.startswith(("config/", "shader/", "fonts/", "ui/looks.xml", "ui/logoPanel/", "ui/loginAccount/",
                        "image/bg_scene_login")):
        return "predata.pkg"
    return "data2.pkg" if name.endswith(HEAVY) else "data1.pkg"


def walk(folder, prefix=""):
    for entry in os.scandir(folder):
        if entry.is_dir():
            yield from walk(entry.path, f"{prefix}{entry.name}/")
        else:
            yield prefix + entry.name, entry.path


def collect(sources):
    packages = {"predata.pkg": {}, "data1.pkg": {}, "data2.pkg": {}}
    for source in sources:
        name, _, single = source.partition("=")
        for name, path in [(name, single)] if single else sorted(walk(source)):
            packages[package_of(name)][name] = path
    return packages


def read(path):
    with open(path, "rb") as file:
        return file.read()


def stamp(name, path):
    status = os.stat(path)
    return f"{name}|{path}|{status.st_size}|{status.st_mtime_ns}\n"


def write(target, files):
    import sqlite3  # takes longer than a run that finds nothing to do

    temporary = target + ".part"
    if os.path.exists(temporary):
        os.remove(temporary)
    database = sqlite3.connect(temporary)
    database.execute("PRAGMA journal_mode = OFF")
    database.execute("PRAGMA synchronous = OFF")
    database.execute("CREATE TABLE Files (Path TEXT NOT NULL, Content BLOB NOT NULL)")
    database.executemany("INSERT INTO Files VALUES (?, ?)", ((name, read(path)) for name, path in files.items()))
    database.execute("CREATE INDEX FILEINDEX ON Files (Path)")
    database.commit()
    database.close()
    os.replace(temporary, target)


def main():
    if len(sys.argv) < 3:
        sys.exit(__doc__)
    output = sys.argv[1]
    os.makedirs(output, exist_ok=True)
    for package, files in collect(sys.argv[2:]).items():
        state = "".join(stamp(name, path) for name, path in files.items()).encode()
        target, memory = f"{output}/{package}", f"{output}/.{package}.state"
        if os.path.exists(target) and os.path.exists(memory) and read(memory) == state:
            continue
        write(target, files)
        with open(memory, "wb") as file:
            file.write(state)
        print(f"{package}: {len(files)} files")


if __name__ == "__main__":
    main()
