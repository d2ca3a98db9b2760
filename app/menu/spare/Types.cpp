/*
 * Registers the spare touch button with the engine's type registry.
 */
#include "app/menu/spare/TouchAreaButton.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES { Types::Add<VornaletBundle::TouchAreaButton>(); }
