/*
 * Declares the one call that registers the types of Facelet.
 */
#pragma once
namespace Facelet {
void AddTypes();
}
