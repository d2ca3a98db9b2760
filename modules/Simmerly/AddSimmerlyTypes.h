/*
 * Declares the one call that registers the Simmerly types by name.
 */
#pragma once
namespace Simmerly {
void AddTypes();
}
