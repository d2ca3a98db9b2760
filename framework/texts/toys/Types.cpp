#include "engine/core/Type.h"
#include "framework/texts/toys/LocalizeUIText.h"

using engine::Types;

TYPES { Types::Add<Vorna::LocalizeUIText>("Vorna.LocalizeUIText"); }
