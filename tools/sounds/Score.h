#pragma once

#include "Instruments.h"

#include <span>
#include <string_view>

/// Notes as musicians name them, one sign for each step of time: "C" to "B" is the lower octave, "c" to "b" the upper.
/// "-" holds a note, "." is silence, and a blank ends a bar of eight steps.
struct Phrase {
    std::string_view melody {};
    std::string_view chords = "C"; // one for each bar
};

struct Voice {
    Instrument* instrument = nullptr;
    int octave = 0; // above the melody's
    float side = 0; // -1 is left, 1 is right
    std::string_view loudness = "9"; // 0 to 9 for each phrase that is played; the last one stays
    std::string_view notes {}; // again and again; a digit counts from the chord. Without notes it plays the melody
};

struct Piece {
    std::string_view name; // of its file
    float loudness = -22; // decibels of its loudest part
    float step = 0.08f; // seconds
    float hall = 0.15f; // how much of its echo is heard
    int key = 0; // half-tones above C
    bool loops = false;
    std::string_view form = "A"; // its phrases in their order
    Phrase phrases[4] {};
    Voice voices[10] {};
};

std::span<const Piece> allPieces();
