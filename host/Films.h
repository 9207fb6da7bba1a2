#pragma once

#include "engine/device/VideoPlayer.h"

/// Reads a film by the program ffmpeg, which knows all usual kinds.
std::unique_ptr<engine::Film> openFilm(const std::string& name);
