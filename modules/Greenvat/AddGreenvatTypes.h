/*
 * Offers the one call that registers the Greenvat types.
 */
#pragma once
namespace Greenvat {
void AddTypes();
}
