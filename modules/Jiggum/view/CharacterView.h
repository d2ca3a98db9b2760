#pragma once
// Draws a character: limbs, face and mood follow from what it does.
#include "modules/Jiggum/characters/JCharacterController.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Jiggum {

class CharacterView {
 public:
  void Tick(const JCharacterController& character, float seconds, engine::Vector2 lookAt, float danceTime);
  void Paint(engine::Mesh& mesh, const JCharacterController& character);
  void Greet() { greeting_ = 1.2f; }
  // A bump from below (+) or a stretch (-).
  void Squash(float speed) { squashSpeed_ -= speed; }
  bool TakesStep();  // once each time that a foot comes down

 private:
  // Angles in degrees: 0 hangs down, 90 points outward, 180 up. Those of legs point ahead.
  struct Pose {
    float nearArm = 20, farArm = 20, nearLeg = 0, farLeg = 0;
    float lean = 0, tall = 1, mouth = 0.15f, lids = 1, lift = 0, reach = 1;
  };
  Pose PoseOf(const JCharacterController& character) const;
  void Quirk(int id, Pose& pose) const;
  engine::Vector2 Place(engine::Vector2 point) const;
  void PaintPembit(Pictures::FlatPainter& painter) const;
  void PaintQuib(Pictures::FlatPainter& painter) const;
  void PaintSwoopit(Pictures::FlatPainter& painter) const;
  struct Limbs {
    engine::Color color;
    float shoulder, height, arm, hip, leg, width;
  };
  void PaintArm(Pictures::FlatPainter& painter, const Limbs& limbs, bool near, float hand) const;
  void PaintLegs(Pictures::FlatPainter& painter, const Limbs& limbs, engine::Vector2 foot) const;
  void PaintEye(Pictures::FlatPainter& painter, engine::Vector2 middle, float radius) const;
  void PaintMouth(Pictures::FlatPainter& painter, engine::Vector2 middle, float width) const;

  Pose pose_;
  float phase_ = 0, stepped_ = 0, age_ = 0, blink_ = 2, greeting_ = 0, squash_ = 0, squashSpeed_ = 0,
        turn_ = 1, danceTime_ = 0;
  engine::Vector2 look_, at_;
  bool showsBack_ = false;
};

}  // namespace Jiggum
