/*
 * Declares the function that registers the animation types by name.
 */
#pragma once

namespace Hushwick {
void AddAnimationTypes();
}
