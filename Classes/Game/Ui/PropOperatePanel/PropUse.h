#pragma once

struct PropBagConfig;
struct PropMainConfig;

// What using a prop of the bag means. Nothing here knows a widget.

/// What a gift, a random bag or a bag to choose from may hold; null for any other prop.
const PropBagConfig* contentsOf(const PropMainConfig& prop);

bool isPropHitUseLevel(const PropMainConfig* prop);
bool isPropContainsCard(const PropMainConfig* prop);
bool isPropContainsItem(const PropMainConfig* prop);
/// One that stands for a payment for gold.
bool isPropRechargeTicket(const PropMainConfig* prop);
/// Tokens and the like, which only their own screens spend.
bool isUsedElsewhere(const PropMainConfig& prop);

/// Leads to the screen where the prop is spent, asks how many, refuses with a tip, or uses one at once.
void useProp(const PropMainConfig& prop, int uid);
