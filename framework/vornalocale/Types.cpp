/*
 * Registers LocalizeUIText under its full name, with the namespace in front.
 */
#include "engine/core/Type.h"
#include "framework/vornalocale/LocalizeUIText.h"

using engine::Types;

TYPES { Types::Add<Vorna::LocalizeUIText>("Vorna.LocalizeUIText"); }
