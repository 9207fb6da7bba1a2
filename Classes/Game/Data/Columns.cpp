#include "Game/Data/Columns.h"

std::string insertText(const char* pattern, const char* text)
{
    std::string filled = pattern;
    if (const size_t place = filled.find("%s"); place != std::string::npos)
        filled.replace(place, 2, text);
    return filled;
}
