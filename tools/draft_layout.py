#!/usr/bin/env python3
"""Drafts layouts from the code that binds their widgets: the right names and classes, in tidy rows.

  draft_layout.py ui/mail/MailPanel.csb...   print a draft
  draft_layout.py --write ui/mail/...        put it into sample/res; a layout that exists only gets what it lacks
  draft_layout.py --write --all              the same for every layout that the code names
  draft_layout.py --missing                  which layouts lack which names

What a player meets most is then placed by hand. sample/res/ui/FORMAT.md tells how.
"""
import argparse
import pathlib
import re
import sys
import xml.etree.ElementTree as ET

ROOT = pathlib.Path(__file__).resolve().parent.parent
RESOURCES = ROOT / "sample/res"

ELEMENTS = {
    "Text": "text", "ImageView": "image", "Button": "button", "Layout": "layout", "ListView": "list",
    "PageView": "pages", "ScrollView": "scroll", "LoadingBar": "bar", "Slider": "slider", "CheckBox": "checkbox",
    "TextField": "field", "BitmapText": "fnt", "DigitText": "digits", "Sprite": "sprite", "RichText": "rich",
}
PREFIXES = {  # of names whose class the code leaves open
    "btn": "button", "txt": "text", "text": "text", "img": "image", "image": "image", "list": "list",
    "listview": "list", "bar": "bar", "progress": "bar", "fnt": "fnt", "checkbox": "checkbox", "cb": "checkbox",
    "slider": "slider", "scroll": "scroll", "pageview": "pages", "input": "field",
}
WORDS = {  # what names shorten or misspell; an empty word says nothing to a player
    "lv": "level", "num": "number", "desc": "about", "info": "info", "recieve": "receive", "res": "resources",
    "cur": "current", "msg": "message", "exp": "experience", "vip": "VIP", "pvp": "PvP", "gm": "support", "sure": "OK",
    "levelup": "level up", "speedup": "speed up", "goto": "go", "heros": "heroes", "troopinfo": "troop",
    **dict.fromkeys("btn txt text img image label node layout list listview bar progress panel page tab bg fnt ui item"
                    .split(), ""),
}


# --- Reading the code

def split_arguments(text, start):
    """The arguments of a call whose bracket opens just before `start`, and where it ends."""
    depth, begin, found, quoted = 1, start, [], False
    for index in range(start, len(text)):
        letter = text[index]
        if letter == '"' and text[index - 1] != "\\":
            quoted = not quoted
        if quoted:
            continue
        if letter in "([{":
            depth += 1
        elif letter in ")]}":
            depth -= 1
        if depth == 0 or (depth == 1 and letter == ","):
            found.append(text[begin:index].strip())
            begin = index + 1
        if depth == 0:
            return found, index
    return found, len(text)


class Code:
    """Classes with the text of their functions, their members, and the layout files that they name."""

    def __init__(self, folder):
        self.functions, self.members, self.bases, self.tables, self.users, self.layouts = {}, {}, {}, {}, {}, {}
        whole = {path: path.read_text(encoding="utf-8") for path in sorted(folder.rglob("*.[ch]*")) if path.is_file()}
        texts = {path: re.sub(r"//[^\n\"]*$", "", text, flags=re.M) for path, text in whole.items()}  # no comments
        for path, text in texts.items():
            self.read_classes(text)
            for name, body in re.findall(r"(\w+)\[\]\s*(?:=\s*)?\{([^{}]*)\}", text):
                self.tables[name] = re.findall(r'"([^"]*)"', body)
        for path, text in texts.items():
            if path.suffix == ".cpp":
                self.read_functions(text)
        self.panels = self.read_panels(whole)
        for name, text in self.functions.items():
            for found in re.finditer(r'"(ui/[^"%]*\.csb)"', text):
                layout, statement = found[1], text[:found.start()][max(text.rfind(mark, 0, found.start()) for mark in ";{}"):]
                part = re.search(r"\b(?:make|bindPart)<(\w+)>\(|\b(\w+)::create\(|\b(init)\(", statement)
                if part and (part[1] or part[2]):
                    self.users[layout] = part[1] or part[2]
                elif not part:
                    self.users.setdefault(layout, name)
        for name, layout in self.layouts.items():
            self.users[layout] = name
        for layout, (name, _) in self.panels.items():
            self.users[layout] = name

    def read_classes(self, text):
        for match in re.finditer(r"\bclass (\w+)[^;{]*?(?::\s*([^{;]*))?\{", text):
            body_end = text.find("\n};", match.end())
            body = text[match.end():body_end]
            self.bases[match[1]] = re.findall(r"public (?:\w+::)*(\w+)", match[2] or "")
            own = re.search(r'\bkLayout = "([^"]*)"|\bmake<%s>\(\s*"([^"]*)"\)' % match[1], body)
            if own:
                self.layouts[match[1]] = own[1] or own[2]
            members = self.members.setdefault(match[1], {})
            for statement in body.split(";"):
                declared = re.match(r"\s*(?:\w+:\s+)*(?:engine::)?(?:RefPtr<)?(?:engine::)?(\w+)>?[\s*&]+(\w.*)", statement, re.S)
                if declared and "(" not in statement:
                    for part in declared[2].split(","):
                        name = re.match(r"[\s*]*(\w+)(?:\[(\w*)\])?", part)
                        if name:
                            members.setdefault(name[1], (declared[1], name[2] or ""))

    def read_functions(self, text):
        heads = list(re.finditer(r"^(?:[\w:<>*&]+ )*?\**(\w+)::~?\w+\(", text, re.M))
        for head, following in zip(heads, heads[1:] + [None]):
            body = text[head.start():following.start() if following else len(text)]
            self.functions[head[1]] = self.functions.get(head[1], "") + "\n" + body

    def read_panels(self, texts):
        """Layout -> class and layer, from the registrations and the table of kinds."""
        table = next((text for path, text in texts.items() if path.name == "UiConfigPramas.cpp"), "")
        kinds = {int(kind): (layout, int(layer)) for layout, layer, kind in
                 re.findall(r'\{\s*"([^"]*)",\s*"[^"]*",\s*(\d+)\s*\},\s*// (\d+)', table)}
        panels = {layout: (None, layer) for layout, layer in kinds.values()}
        numbers = next((text for path, text in texts.items() if path.name == "UiKind.h"), "")
        numbers = {name: int(number) for name, number in re.findall(r"(\w+) = (\d+)", numbers)}
        for text in texts.values():
            for name, kind in re.findall(r"RegisterUi<(\w+)>\s*\w*\s*[({]\s*(\w+)", text):
                number = int(kind) if kind.isdigit() else numbers.get(kind)
                if number in kinds:
                    panels[kinds[number][0]] = (name, kinds[number][1])
        return panels

    def lineage(self, name):
        while name:
            yield name
            name = next(iter(self.bases.get(name, [])), None)

    def member(self, owner, expression):
        name = re.match(r"[\w.>-]*?(\w+)(?:\[.*)?$", expression)
        for part in self.lineage(owner):
            if name and name[1] in self.members.get(part, {}):
                return self.members[part][name[1]]
        return "", ""

    def expand(self, expression, before, owner, member=""):
        """Every name that an expression can give: a text, a table, or numbered by the loop around it."""
        table = re.match(r"(\w+)\[", expression)
        if table:
            return self.tables.get(table[1], [])
        for variable, value in re.findall(r"std::string (\w+) = (std::to_string\([^;]*\));", before):
            expression = re.sub(r"\b%s\b" % variable, value, expression)
        texts = re.findall(r'"([^"]*)"', expression)
        if not texts:
            return []
        if "+" not in expression and "%d" not in texts[0]:
            return texts[:1]
        loops = re.findall(r"for \((?:const )?\w+ (\w+) = (\w+); \1 (<=?) ([^;]+);", before)
        first, last = 0, 2
        if loops:
            _, start, compare, limit = loops[-1]
            size = self.member(owner, re.sub(r".*\((\w+)\)", r"\1", limit))[1] if "(" in limit else limit
            constant = re.search(r"\b%s = (\d+)" % re.escape(limit), before)
            number = size if size.isdigit() else constant[1] if constant else "3"
            first = int(start) if start.isdigit() else 0
            last = int(number) - (compare == "<")
        elif self.member(owner, member)[1].isdigit():
            last = int(self.member(owner, member)[1]) - 1
        shift = re.search(r"\w \+ (\d+)", expression)
        numbers = range(first + int(shift[1]) if shift else first, last + 1 + (int(shift[1]) if shift else 0))
        pattern = texts[0] if "%d" in texts[0] else texts[0] + "%d" + (texts[1] if len(texts) > 1 else "")
        return [pattern.replace("%d", str(number)) for number in numbers]

    def layout_of(self, text):
        """The layout file of a part that is made in this statement."""
        named = re.search(r'"(ui/[^"%]*\.csb)"', text)
        if named:
            return named[1]
        for part in re.findall(r"\bbindPart<(\w+)>\(", text):
            if part in self.layouts:
                return self.layouts[part]
        for part in re.findall(r"\b(\w+)::create\(", text):
            found = re.search(r'make<%s>\([^;]*"(ui/[^"%%]*\.csb)"' % part, self.functions.get(part, ""))
            if found:
                return found[1]
        return None

    def layouts_beside(self, layout):
        """All that the same class names: a name may stand in any of them."""
        owner = self.users.get(layout)
        named = re.findall(r'"(ui/[^"%]*\.csb)"', self.functions.get(owner, ""))
        return {layout, *named, *(other for other, user in self.users.items() if user and user == owner)}

    def bindings(self, layout):
        """name -> element, nested file or None; and the names of the animations that the code plays."""
        found, animations = {}, []
        for owner in self.lineage(self.users.get(layout)):
            text = self.functions.get(owner, "")
            for call in re.finditer(r"\b(bind\w*|find\w*|getChildByName)(?:<([\w:]+)>)?\(", text):
                arguments, end = split_arguments(text, call.end())
                is_member = call[1] in ("bind", "bindOptional")
                if not arguments or len(arguments) <= is_member or call[1] == "bindOptional":
                    continue
                kind = self.member(owner, arguments[0])[0] if is_member else (call[2] or "").split("::")[-1]
                statement = text[max(text.rfind(mark, 0, call.start()) for mark in ";{}"):text.find(";", end)]
                nested = None if call[1] in ("bindClick", "bindTouchArea", "bindTouchBegan") else self.layout_of(statement)
                if call[1] == "bindList":  # its rows, of this class
                    kind, nested = "ListView", self.layouts.get(kind)
                for name in self.expand(arguments[is_member], text[:call.start()], owner, arguments[0]):
                    if "." in name or "/" in name or not name:
                        continue
                    element = ELEMENTS.get(kind) or PREFIXES.get(name.lower().split("_")[0], "layout")
                    known = found.get(name)
                    if not known or (known[0] == "layout" and element != "layout") or (nested and not known[1]):
                        found[name] = (element, nested if nested != layout else None)
            animations += re.findall(r'playUiAnimation\w*\(\s*"([^"]+)"', text)
            animations += re.findall(r'playUiAnimationOnceThenLoop\([^;]*?,\s*"([^"]+)"', text)
        return found, list(dict.fromkeys(animations))


# --- Reading layouts

def names_in(layout, looks, seen=()):
    """The names that a search from the root of a layout finds."""
    path = RESOURCES / layout
    if layout in seen or not path.exists():
        return set()
    names = set()

    def walk(element, turns):
        times = element.get("times", "")
        if times:
            turns = []
            for word in times.split():
                first, dots, last = word.partition("..")
                turns += [str(number) for number in range(int(first), int(last) + 1)] if dots else [word]
        for name in element.get("name", ""), element.get("group", ""):
            names.update(name.replace("{}", turn) for turn in turns or [""])
        if element.tag == "use":
            names.update(names_in(element.get("file", ""), looks, (*seen, layout)))
        if element.tag in looks and element is not looks[element.tag]:
            walk(looks[element.tag], turns)
        if element.get("is") in looks:
            walk(looks[element.get("is")], turns)
        for child in element:
            walk(child, turns)

    walk(ET.parse(path).getroot(), [])
    return names


# --- Writing

def words_of(name):
    """btn_get_all -> Get all"""
    parts = [part.lower() for part in re.findall(r"[A-Z]?[a-z]+|[A-Z]+(?![a-z])|\d+", name)]
    text = " ".join(filter(None, (WORDS.get(part, part) for part in parts))) or " ".join(parts)
    return text[:1].upper() + text[1:]


SAMPLES = {"time": "00:10:00", "timer": "00:10:00", "count": "12", "num": "12", "level": "Level 30", "lv": "Level 30",
           "gold": "1,200", "cost": "300", "price": "300", "power": "12,800", "score": "860", "percent": "60%"}


def sample_text(name):
    last = [part.lower() for part in re.findall(r"[A-Z]?[a-z]+", name)]
    return next((SAMPLES[part] for part in reversed(last) if part in SAMPLES), words_of(name))


SIGNS = set("""gold jade coin food wood stone iron honor merit score guild soldier weapon armor horse book attack defence
    battle mail system country nation win lose build tech time help chat task shop bag hero city rank friend box gift
    award card season home notice convoy car bandit power speed skill exp level vip""".split())


def picture_of(name):
    lower = name.lower()
    if "head" in lower or "avatar" in lower:
        return "image/player/1_Icon_Y.png", "80 80"
    if lower in ("bg", "img_bg") or "_bg" in lower or lower.startswith("bg"):
        return "common/panel_box.png", "120 60"
    for word in ("frame", "flag", "star", "arrow", "lock", "light", "line", "mask", "select"):
        if word in lower:
            return f"common/{'frame' if word == 'select' else word}_draft.png", "120 4" if word == "line" else "60 60"
    sign = next((word for word in re.findall(r"[a-z]+", lower) if word in SIGNS), "item")
    return f"common/icon_{sign}.png", "60 60"


def write_list(name, element, row, size):
    slot = f'<use file="{row}" name="default_item"/>' if row else ""
    return f'<{element} name="{name}" size="{size}" gap="6"' + (f">{slot}</{element}>" if slot else "/>")


def is_use(element, nested):
    """Lists have rows there."""
    return nested and element != "list"


def write_element(name, element, nested):
    if is_use(element, nested):
        return f'<use file="{nested}" name="{name}"/>'
    if element == "button":
        color = "yellow" if re.search("sure|ok|get|rec|buy|award", name.lower()) else "button"
        return f'<{"tab" if "tab" in name.lower() else color} name="{name}" text="{words_of(name)}"/>'
    if element in ("text", "fnt"):
        return f'<{element} name="{name}" text="{sample_text(name)}"/>'
    if element in ("image", "sprite"):
        picture, size = picture_of(name)
        return f'<{element} name="{name}" image="{picture}" size="{size}"/>'
    if element in ("list", "scroll", "pages"):
        return write_list(name, element, nested, "400 420")
    if element == "layout":
        return f'<layout name="{name}" size="60 60"/>'
    if element == "bar":
        return f'<bar name="{name}" percent="60"/>'
    if element == "digits":
        return f'<digits name="{name}" strip="common/digits.png 30 40 0" text="12"/>'
    return f'<{element} name="{name}"/>'


GROUPS = (  # in the order from top to bottom; elements, columns of a screen, gap
    (("text", "fnt", "digits", "rich", "field"), 5, "28 8"),
    (("image", "sprite", "checkbox"), 12, "14 8"),
    (("bar", "slider"), 4, "14 8"),
    (("list", "scroll", "pages"), 3, "16 8"),
    (("layout",), 8, "14 8"),
    (("use",), 3, "16 8"),
    (("button",), 6, "14 8"),
)


def write_groups(found, room, indent):
    """One grid for each kind of element; `room` is the part of a screen's width that they have."""
    lines = []
    pages = {name: what for name, what in found.items() if is_use(*what) and "page" in (name + what[1]).lower()}
    if len(pages) > 1:  # one of them shows at a time
        lines += [f'{indent}<layout size="{round(1250 * room)} 480">',
                  *(f'{indent}  <use file="{nested}" name="{name}" at="0 0"{hidden}/>' for (name, (_, nested)), hidden
                    in zip(pages.items(), [""] + [' hidden="true"'] * len(pages))), f"{indent}</layout>"]
        found = {name: what for name, what in found.items() if name not in pages}
    for kinds, columns, gap in GROUPS:
        members = [(name, *what) for name, what in found.items() if ("use" if is_use(*what) else what[0]) in kinds]
        if not members:
            continue
        width = max(min(len(members), round(columns * room)), 1)
        lines.append(f'{indent}<grid columns="{width}" gap="{gap}" align="left">')
        lines += [f"{indent}  {write_element(*member)}" for member in members]
        lines.append(f"{indent}</grid>")
    return lines


def draft_screen(items, title, is_display):
    """Tabs on the left, then the lists, then all the rest in rows."""
    tabs = {name: what for name, what in items.items() if what[0] == "button" and "tab" in name.lower()}
    lists = {name: what for name, what in items.items() if what[0] in ("list", "scroll", "pages") and not is_use(*what)}
    rest = {name: what for name, what in items.items() if name not in tabs and name not in lists}
    width = min(400, 800 // max(len(lists), 1))
    room = 1 - (0.14 if tabs else 0) - len(lists) * width / 1250
    lines = ['<layout size="1334 750">' if is_display else f'<window title="{title}">',
             f'  <row left="24" top="{20 if is_display else 92}" gap="20" align="top">']
    if tabs:
        lines += ['    <column gap="8">', *(f"      {write_element(name, *what)}" for name, what in tabs.items()),
                  "    </column>"]
    lines += [f"    {write_list(name, *what, f'{width} 630')}" for name, what in lists.items()]
    if rest:
        lines += ['    <column gap="12">', *write_groups(rest, max(room, 0.25), "      "), "    </column>"]
    return [*lines, "  </row>"], "</layout>" if is_display else "</window>"


def draft(layout, code):
    found, animations = code.bindings(layout)
    if layout in code.panels:
        items = {name: what for name, what in found.items() if name not in ("btn_close", "img_ui_bg")}
        lines, end = draft_screen(items, words_of(pathlib.PurePath(layout).stem), code.panels[layout][1] == 0)
    else:
        lines = ['<row pad="10" gap="14">', '  <box size="100% 100%" at="center"/>', *write_groups(found, 0.4, "  ")]
        end = "</row>"
    lines += [f'  <animation name="{name}" length="30"/>' for name in animations]
    return "\n".join([*lines, end, ""])


def complete(layout, code, missing):
    """An existing layout with what it lacks, in a row at its end."""
    text = (RESOURCES / layout).read_text(encoding="utf-8")
    found, _ = code.bindings(layout)
    lines = ['  <column left="40" bottom="20" gap="8">',
             *write_groups({name: found[name] for name in missing}, 1, "    "), "  </column>"]
    end = text.rindex("</")
    return text[:end] + "\n".join(lines) + "\n" + text[end:]


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("layouts", nargs="*")
    parser.add_argument("--all", action="store_true")
    parser.add_argument("--write", action="store_true")
    parser.add_argument("--missing", action="store_true")
    options = parser.parse_args()
    if not options.layouts and not options.all and not options.missing:
        parser.error("name a layout, or --all")
    code = Code(ROOT / "Classes")
    looks = {look.tag: look for look in ET.parse(RESOURCES / "ui/looks.xml").getroot()}
    for layout in options.layouts or sorted(name for name in code.users if code.users[name]):
        path = RESOURCES / layout
        if not path.exists():
            if options.missing:
                print(f"{layout}: no such layout")
            elif options.write:
                path.parent.mkdir(parents=True, exist_ok=True)
                path.write_text(draft(layout, code), encoding="utf-8")
                print(f"{layout}: drafted")
            else:
                print(draft(layout, code), end="")
            continue
        present = set().union(*(names_in(other, looks) for other in code.layouts_beside(layout)))
        numbered = {re.sub(r"\d+", "#", name) for name in present if re.search(r"\d", name)}  # the code's loop is a guess
        missing = [name for name in code.bindings(layout)[0]
                   if name not in present and re.sub(r"\d+", "#", name) not in numbered]
        if missing and options.write:
            path.write_text(complete(layout, code, missing), encoding="utf-8")
        if missing:
            print(f"{layout}: {'added' if options.write else 'lacks'} {', '.join(missing)}")
        elif options.layouts:
            print(f"{layout}: complete", file=sys.stderr)


if __name__ == "__main__":
    main()
