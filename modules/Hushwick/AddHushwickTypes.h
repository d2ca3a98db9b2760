/*
 * Declares the module's AddTypes function, which takes nothing and returns nothing.
 */
#pragma once
namespace Hushwick {
void AddTypes();
}
