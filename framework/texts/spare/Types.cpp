/*
 * Registers LocalizeUIText without giving a name of its own.
 */
#include "engine/core/Type.h"
#include "framework/texts/spare/LocalizeUIText.h"

using engine::Types;

TYPES { Types::Add<Vorna::LocalizeUIText>(); }
