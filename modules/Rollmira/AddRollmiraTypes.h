/*
 * Declares the one call that registers this toy's types by name.
 */
#pragma once
namespace Rollmira {
void AddTypes();
}
