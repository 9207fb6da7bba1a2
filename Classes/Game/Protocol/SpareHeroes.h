#pragma once

#include <functional>

struct HeroConfig;
struct HeroEntry;

// Spare heroes could be used up: they are not locked, not in the current team and not busy in the war.

int countSpareHeroes(const std::function<bool(const HeroEntry&, const HeroConfig&)>& fits);
/// The degree counts from 0. `servedId` is the hero who would use them up.
int countSpareHeroesOfRank(int degree, int grade, int servedId = 0);
int countSpareHeroesOfType(int heroType, int servedId = 0);
