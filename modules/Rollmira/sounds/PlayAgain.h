#pragma once
// A sound that takes the place of its last play.
#include "toolkit/sound/AudioManager.h"

namespace Rollmira {

// `where`: a place, a touch, or how far to the right.
template <class Where = float>
void PlayAgain(int& id, const engine::Ref<Toolkit::SAEffect>& effect, const Where& where = {},
               float volume = Toolkit::AudioManager::kOwnVolume, float pitch = Toolkit::kOwnPitch) {
  if (id >= 0 && Toolkit::VezaraVeved::Instance()) Toolkit::VezaraVeved::Instance()->StopEffectByPlayId(id);
  engine::Ref<Toolkit::SASource> source = Toolkit::AudioManager::PlayEffect(effect, where, volume, pitch);
  id = source ? source->PlayID : -1;
}

}  // namespace Rollmira
