#!/usr/bin/env python3
"""Packs the sample's files into the resource packages that the client opens.

  pack.py OUTPUT SOURCE...

A source is a folder, whose files keep their paths below it, or NAME=FILE for a single file under another name; a
later source wins. A package is written again only when one of its files changed.
"""
import json
import os
import pathlib
import sqlite3
import sys

HEAVY = {".png", ".ogg", ".wav", ".ttf", ".ttc"}


def package_of(name):
    """What start-up and the logo need comes first; pictures and sounds make up the largest package."""
    if name.startswith(("config/", "shader/", "fonts/", "ui/logoPanel/", "ui/loginAccount/")):
        return "predata.pkg"
    return "data2.pkg" if pathlib.PurePath(name).suffix in HEAVY else "data1.pkg"


def collect(sources):
    packages = {"predata.pkg": {}, "data1.pkg": {}, "data2.pkg": {}}
    for source in sources:
        name, _, single = source.partition("=")
        root = pathlib.Path(source)
        files = [(name, pathlib.Path(single))] if single else [
            (path.relative_to(root).as_posix(), path) for path in sorted(root.rglob("*")) if path.is_file()]
        for name, path in files:
            packages[package_of(name)][name] = path
    return packages


def write(target, files):
    temporary = target.with_suffix(".part")
    temporary.unlink(missing_ok=True)
    database = sqlite3.connect(temporary)
    database.execute("PRAGMA journal_mode = OFF")
    database.execute("CREATE TABLE Files (Path TEXT NOT NULL, Content BLOB NOT NULL)")
    database.executemany("INSERT INTO Files VALUES (?, ?)", ((name, path.read_bytes()) for name, path in files.items()))
    database.execute("CREATE INDEX FILEINDEX ON Files (Path)")
    database.commit()
    database.close()
    os.replace(temporary, target)


def main():
    if len(sys.argv) < 3:
        sys.exit(__doc__)
    output = pathlib.Path(sys.argv[1])
    output.mkdir(parents=True, exist_ok=True)
    for package, files in collect(sys.argv[2:]).items():
        stamps = {name: [str(path), path.stat().st_size, path.stat().st_mtime_ns] for name, path in files.items()}
        state = json.dumps(stamps, sort_keys=True)
        memory = output / f".{package}.json"
        if (output / package).exists() and memory.exists() and memory.read_text() == state:
            continue
        write(output / package, files)
        memory.write_text(state)
        print(f"{package}: {len(files)} files")


if __name__ == "__main__":
    main()
