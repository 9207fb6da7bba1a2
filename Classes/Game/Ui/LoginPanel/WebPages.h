#pragma once

// Pages that the system's browser shows. Their hosts stand in the options, section "Web".

void openAgreementPage();
void openPolicyPage();
/// The public record of the game's web site.
void openRecordPage();
