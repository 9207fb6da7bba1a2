#pragma once

/// Shows every shared cell with records of the sample, side by side: how the whole game looks is decided here.
void showCells();
