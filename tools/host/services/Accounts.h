#pragma once
// The account service: keeps accounts, passcodes and sign-ins as long as it runs. Choices: `member` (an
// account that exists, MAIL:PASSWORD), `passcode` (the one that it sends) and `expire` (yes: access tokens
// end now).
#include "tools/host/Host.h"

namespace host {

void AddAccounts(Host& host);

}  // namespace host
