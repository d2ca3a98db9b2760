/*
 * Declares the one call that adds the module's named types.
 */
#pragma once
namespace Gizmoro {
void AddTypes();
}
