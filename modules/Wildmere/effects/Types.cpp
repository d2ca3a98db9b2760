/*
 * Registers the effect components with the engine's type list; Popup goes in under a name of its
 * own, "Wildmere.AnimalPopup", the others without one.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/effects/AnimalTrail.h"
#include "modules/Wildmere/effects/CutTrail.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/effects/Moon.h"
#include "modules/Wildmere/effects/Popup.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<Effects, OneShotEffect, EffectMarker, CutTrail, AnimalTrail, Moon, PopupPool>();
  Types::Add<Popup>("Wildmere.AnimalPopup");
}

}  // namespace Wildmere
