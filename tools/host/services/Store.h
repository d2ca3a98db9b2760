#pragma once
// What the makers' server tells about the screens for parents. Choices: `update` (the newest version of the
// app), `account` (yes: everybody needs one), `abtest` (NAME=VALUE for all devices) and `portfolio`.
#include "tools/host/Host.h"

namespace host {

void AddStore(Host& host);

}  // namespace host
