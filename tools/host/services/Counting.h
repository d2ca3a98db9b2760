#pragma once
// What the second analytics service answers: it takes events at /events, and prints them.
#include "tools/host/Host.h"

namespace host {

void AddCounting(Host& host);

}  // namespace host
