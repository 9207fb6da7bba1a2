/*
 * Opens the game's tables below config/, relative to the working directory; constant() reads its
 * whole table again at each call, so it suits rare use.
 */
#include "sample/server/Tables.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/ConfigGenres.h"

#include <string>

namespace sample {

bool openTable(CSVParser& csv, EnumConfigGenre genre)
{
    return csv.openFile((std::string("config/") + kConfigGenres[genre].file).c_str());
}

int constant(int row)
{
    const std::vector<InitValueConfig> constants = readTable<InitValueConfig>();
    const InitValueConfig* found = findRow(constants, row);
    return found ? found->value : 0;
}

} // namespace sample
