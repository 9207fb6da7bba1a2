#pragma once

struct ConfirmNoticeEvent;

/// The player agreed: goes to the convoy, defends it, or watches the battle, as the present stage allows.
void followNotice(const ConfirmNoticeEvent& notice);
