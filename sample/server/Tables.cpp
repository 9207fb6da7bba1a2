#include "sample/server/Tables.h"

#include "Game/Data/ConfigGenres.h"

#include <string>

namespace sample {

bool openTable(CSVParser& csv, EnumConfigGenre genre)
{
    return csv.openFile((std::string("config/") + kConfigGenres[genre].file).c_str());
}

} // namespace sample
