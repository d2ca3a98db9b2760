/*
 * Declares the one call that registers the types of Pictures.
 */
#pragma once

namespace Pictures {
void AddPictureTypes();
}
