#include "engine/core/Type.h"
#include "modules/Wildmere/effects/AnimalTrail.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/effects/CutTrail.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/effects/Moon.h"
#include "modules/Wildmere/effects/Popup.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<AudioHub>("Wildmere.AudioHub");
  Types::Add<Effects>("Wildmere.Effects");
  Types::Add<OneShotEffect>("Wildmere.OneShotEffect");
  Types::Add<EffectMarker>("Wildmere.EffectMarker");
  Types::Add<CutTrail>("Wildmere.CutTrail");
  Types::Add<AnimalTrail>("Wildmere.AnimalTrail");
  Types::Add<Moon>("Wildmere.Moon");
  Types::Add<Popup>("Wildmere.AnimalPopup");
  Types::Add<PopupPool>("Wildmere.PopupPool");
}

}  // namespace Wildmere
