#pragma once

// The rules of the war-coin shop. They know no widget.

/// In war coins. What the tables lack costs and brings nothing.
struct WarcoinCosts {
    int price = 0;
    int sellValue = 0;
    int nextLevel = 0;
    int nextGrade = 0;
};
WarcoinCosts warcoinCostsOf(int heroType, int level, int grade);
