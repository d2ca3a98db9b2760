#include "engine/core/Type.h"
#include "modules/Greenvat/shell/AudioHub.h"
#include "modules/Greenvat/shell/TitleController.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<AudioHub>("Greenvat.AudioHub");
  Types::Add<TitleController>("Greenvat.TitleController");
}

}  // namespace Greenvat
