"""How far a long step is: one line that counts up on a terminal, elsewhere a line now and then."""
import sys, time


class Progress:
    def __init__(self, doing):
        self.doing = doing
        self.shown = time.monotonic()
        self.on_terminal = sys.stdout.isatty()

    def show(self, done, total, what):
        now = time.monotonic()
        if now - self.shown < (0.1 if self.on_terminal else 30):
            return
        self.shown = now
        line = f"{self.doing} {done} of {total}: {what}"
        print(f"\r{line[:100]}\x1b[K" if self.on_terminal else line, end="" if self.on_terminal else "\n", flush=True)

    def clear(self):
        """Before anything else is printed, and at the end."""
        if self.on_terminal:
            print("\r\x1b[K", end="", flush=True)
