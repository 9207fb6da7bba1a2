#include "Game/Data/AdaptOptions.h"

#include "Game/Data/INIReader.h"
#include "engine/file/Files.h"

#include <algorithm>
#include <cfloat>
#include <cmath>
#include <cstdio>

static AdaptOptions* instance = nullptr;

AdaptOptions::AdaptOptions() = default;
AdaptOptions::~AdaptOptions() = default;

AdaptOptions* AdaptOptions::GetInst()
{
    if (!instance) {
        instance = new AdaptOptions;
        instance->LoadCfg();
    }
    return instance;
}

void AdaptOptions::Destroy()
{
    delete instance;
    instance = nullptr;
}

bool AdaptOptions::LoadCfg()
{
    reader = std::make_unique<INIReader>(engine::files::fullPath("config/adaptinfo.ini"));
    if (reader->ParseError() < 0)
        return false;
    whRatio = GetReal("Android", "whRatio", -1);
    const int count = static_cast<int>(GetReal("Android", "frameCount", -1));
    frameSizes.clear();
    for (int i = 1; i <= count; ++i) {
        engine::Size& size = frameSizes.emplace_back();
        std::sscanf(
            GetString("Android", "frame" + std::to_string(i), "").c_str(), "%f,%f", &size.width, &size.height);
    }
    return true;
}

bool AdaptOptions::Reload()
{
    reader.reset();
    return LoadCfg();
}

bool AdaptOptions::isAdapted(engine::Size frame) const
{
    if (whRatio == -1)
        return false;
    if (frame.width / frame.height > whRatio)
        return true;
    return std::any_of(frameSizes.begin(), frameSizes.end(), [frame](engine::Size size) {
        return std::abs(size.width - frame.width) < FLT_EPSILON && std::abs(size.height - frame.height) < FLT_EPSILON;
    });
}

std::string AdaptOptions::GetString(
    const std::string& section, const std::string& name, const std::string& defaultValue) const
{
    return reader ? reader->Get(section, name, defaultValue) : "";
}

int AdaptOptions::GetInteger(const std::string& section, const std::string& name, int defaultValue) const
{
    return reader ? static_cast<int>(reader->GetInteger(section, name, defaultValue)) : 0;
}

float AdaptOptions::GetReal(const std::string& section, const std::string& name, float defaultValue) const
{
    return reader ? static_cast<float>(reader->GetReal(section, name, defaultValue)) : 0;
}

bool AdaptOptions::GetBoolean(const std::string& section, const std::string& name, bool defaultValue) const
{
    return reader && reader->GetBoolean(section, name, defaultValue);
}
