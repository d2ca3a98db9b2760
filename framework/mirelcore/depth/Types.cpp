/*
 * Registers the Layer component type under its qualified name.
 */
#include "engine/core/Type.h"
#include "framework/mirelcore/depth/Layer.h"

using engine::Types;

TYPES { Types::Add<MirelCore::Layer>("MirelCore.Layer"); }
