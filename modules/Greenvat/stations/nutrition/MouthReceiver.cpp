/*
 * Decides whether a falling piece lands in the plant's mouth, and starts the chewing, the crumb
 * colours and the voice when it does.
 */
#include "modules/Greenvat/stations/nutrition/MouthReceiver.h"

#include "modules/Greenvat/effects/ParticleSystemHub.h"

using namespace engine;

namespace Greenvat {

Bounds MouthReceiver::Box() const {
  static constexpr float kAbove = 1, kDeep = 10;
  const Vector3 mouth = plant_->MouthPosition();
  const float wide = 0.9f * plant_->Extents().x;
  return Bounds::MinMax({mouth.x - wide, FLOOR_POSITION, Z_POSITION - kDeep},
                        {mouth.x + wide, mouth.y + kAbove, Z_POSITION + kDeep});
}

bool MouthReceiver::Catches(const NutrientPiece& piece) {
  if (locked_ || !plant_ || !Box().Contains(piece.Position())) return false;
  ParticleSystemHub::SetNutritionParticleColors(piece.particleColors);
  plant_->Figure().AttachmentPoints().AnimateChewing(true);
  // Each piece is caught, but the voice waits until more than 0.3 s have passed since it last
  // spoke, so a shower of pieces doesn't restart it.
  if (sinceSound_ <= 0.3f) return true;
  sinceSound_ = 0;
  plant_->Voice().PlayVoice(VoiceEffect::Eating);
  return true;
}

}  // namespace Greenvat
