/*
 * Declares the call that registers the toolkit's types by name.
 */
#pragma once

namespace Toolkit {
void AddToolkitTypes();
}
