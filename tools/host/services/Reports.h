#pragma once
// Takes the app's reports of errors and crashes at /errors, and prints them.
#include "tools/host/Host.h"

namespace host {

void AddReports(Host& host);

}  // namespace host
