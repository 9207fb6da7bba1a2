#pragma once

/// A message of the bus: its number, and the record that a post brings along, if any. post() and observe() refuse
/// another record.
template <class Payload = void> struct Message {
    int number;

    constexpr explicit(false) operator int() const { return number; }
};
