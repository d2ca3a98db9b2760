#pragma once
// What counts. It takes the second analytics service's events at /events and prints them, and makes links for
// friends at /invite.
#include "tools/host/Host.h"

namespace host {

void AddCounting(Host& host);

}  // namespace host
