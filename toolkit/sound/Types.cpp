#include "engine/core/Type.h"
#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/sound/MusicPlayer.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/sound/SABase.h"
#include "toolkit/sound/SASource.h"
#include "toolkit/sound/VezaraVeved.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<VezaraVeved>("Toolkit.VezaraVeved");
  Types::Add<MusicPlayer>("Toolkit.MusicPlayer");
  Types::Add<MusicSwitch>("Toolkit.MusicSwitch");
  Types::Add<SimmerlySoundPlayer>("Toolkit.SimmerlySoundPlayer");
  Types::Add<SASource>("Toolkit.SASource");
  Types::Add<SAEffect>("Toolkit.SAEffect");
  Types::Add<SALoop>("Toolkit.SALoop");
  Types::Add<AudioMarkerData>("Toolkit.AudioMarkerData");
}

}  // namespace Toolkit
