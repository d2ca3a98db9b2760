#include "engine/core/Type.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/effects/Popup.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<AudioHub>("Wildmere.AudioHub");
  Types::Add<Effects>("Wildmere.Effects");
  Types::Add<AnimalTrail>("Wildmere.AnimalTrail");
  Types::Add<Popup>("Wildmere.AnimalPopup");
  Types::Add<PopupPool>("Wildmere.PopupPool");
}

}  // namespace Wildmere
