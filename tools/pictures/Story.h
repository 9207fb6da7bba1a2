#pragma once

#include "Name.h"

/// A country on the map where a new player chooses his own: an island of its colour.
void paintLand(Canvas& canvas, const Name& name);
/// The words of the opening story.
void paintStory(Canvas& canvas, const Name& name);
