#pragma once

/// Shows every shared cell with records of the sample, side by side: how the whole game looks is decided here.
/// There are the pages 0 and 1.
void showCells(int number);
