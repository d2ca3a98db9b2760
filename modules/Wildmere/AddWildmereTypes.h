/*
 * Declares the one call that registers the Wildmere types by name.
 */
#pragma once
namespace Wildmere {
void AddTypes();
}
