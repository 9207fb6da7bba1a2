#pragma once

/// Values that the game derives from its tables.
class Figure {
public:
    static Figure* getInstance()
    {
        static Figure figure;
        return &figure;
    }

    /// The constant of that number; 0 when there is none.
    int getInitValue(int number) const;
    int getClientInitValue(int number) const;
    int getItemPropValue(int base, int level, float factor) const;
};
