#include "modules/Greenvat/stations/nutrition/MouthReceiver.h"

#include "modules/Greenvat/shell/ParticleSystemHub.h"

using namespace engine;

namespace Greenvat {

Bounds MouthReceiver::Box() const {
  static constexpr float kAbove = 1, kDeep = 10;
  const Vector3 mouth = _plant->MouthPosition();
  const float wide = 0.9f * _plant->Extents().x;
  return Bounds::MinMax({mouth.x - wide, FLOOR_POSITION, Z_POSITION - kDeep},
                        {mouth.x + wide, mouth.y + kAbove, Z_POSITION + kDeep});
}

bool MouthReceiver::Catches(const Vector3& piece) {
  if (_locked || !_plant || !Box().Contains(piece)) return false;
  ParticleSystemHub::Play(&ParticleSystemHub::chewingParticles, _plant->MouthPosition() + Vector3(0, 0, -1));
  _plant->Figure().AttachmentPoints().AnimateChewing(true);
  if (_sinceSound <= 0.3f) return true;
  _sinceSound = 0;
  _plant->Voice().PlayVoice(VoiceEffect::Eating);
  return true;
}

}  // namespace Greenvat
