/*
 * Declares the function that registers the module's types by name.
 */
#pragma once
namespace Periodo {
void AddTypes();
}
