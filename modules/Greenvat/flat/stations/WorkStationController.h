#pragma once
// A station takes care of the current plant. The plant can be poked and carried here, too; what is done to it
// shows on it when it is back in the room.
#include "modules/Greenvat/flat/character/CharacterSceneController.h"
#include "modules/Greenvat/flat/shell/SceneController.h"
#include "modules/Greenvat/flat/stations/EvolutionManager.h"

namespace engine {
class AudioSource;
}

namespace Greenvat::Flat {

class WorkStationController : public SceneController, public NurtureStation {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool WillEvolve(NurtureEffectType effect) const override {
    return !IsEvolving() && Plant().view.Species().EvolutionBy(effect);
  }
  void CheckForEvolution(NurtureEffectType effect) override;
  void Grant(NurtureEffectType effect) override;
  NurtureEffectType SavedType() const override { return Game().savedNurtureEffect; }

 protected:
  // What the machine does. It gets a finger first; the plant gets the others.
  virtual bool TakeTouch(engine::Vector2 at) = 0;
  virtual void HoldTouch(engine::Vector2 at) = 0;
  virtual void EndTouch(engine::Vector2 at, bool tapped) = 0;
  virtual void Work(float seconds) = 0;
  virtual void PaintBehind(PlantPainter& painter) = 0;
  virtual void PaintInFront(PlantPainter& painter) = 0;
  virtual void OnPlantChanged() {}

  CharacterPlant& Plant() const { return *plant_; }
  CollisionManager& Room() { return room_; }
  Particles& Effects() { return particles_; }
  Surroundings Around() { return {Species(), Sounds(), room_, particles_}; }
  bool IsEvolving() const { return evolution_ && evolution_->IsEvolving(); }
  void Hum(float volume, float pitch = 1) {
    humVolume_ = volume;
    humPitch_ = pitch;
  }                                        // the machine's own noise, in this frame
  float Seconds() const { return time_; }  // since the scene was entered

 private:
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  CharacterPlant* ChangePlant(int32_t species);
  void MakePlant(engine::Vector2 at);
  void LookAtPlant();
  void Paint();
  engine::Ref<engine::MeshRenderer> m_Behind, m_Front;
  engine::Ref<engine::AudioSource> m_Hum;
  CollisionManager room_;
  Particles particles_;
  std::unique_ptr<CharacterPlant> plant_;
  std::unique_ptr<EvolutionManager> evolution_;
  bool isNewSpecies_ = false;  // that the last seed has brought
  enum class Touched { Nothing, Machine, Plant } touched_ = Touched::Nothing;
  engine::Vector2 touchStart_;
  float time_ = 0, touchTime_ = 0, humVolume_ = 0, humPitch_ = 1;
};

}  // namespace Greenvat::Flat
