#pragma once

/// How much of a resource something needs.
struct DynamicResourceEntry {
    int type = 0;
    int param = 0;
    int need = 0;
};
