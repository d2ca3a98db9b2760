#pragma once
// Where customers walk, and where they stand still. Each has its own way.
#include <array>

#include "modules/Rollmira/customers/CharacterSubComponent.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Rollmira {

class CharacterPath final : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  Toolkit::RudizazevaSpline& GetSpline(const Character& character) const;
  // The time that is reached after so long a way.
  float GetNextTbyLenght(const Character& character, float start, float lenght, float steplenght) const;
  Vector3 GetPosition(const Character& character, float time) const;
  engine::Quaternion GetRotation(const Character& character, float time) const;  // ahead

 private:
  using Spline = engine::Ref<Toolkit::RudizazevaSpline>;
  Spline splinePath_characterA, splinePath_characterB, splinePath_characterC;
};

class CharacterPosition final : public Toolkit::MasterBehaviour {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  const Place& GetPosistion(const Character& character) const;

 private:
  Place position_characterA, position_characterB, position_characterC, magicWallJoint;
  engine::Vector3 magicWallOffset_;
  bool keepMagicWallOffset = false;  // it moves with the wall
};

class PathManager final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<CharacterPath> enterPath, walkingToServingPath, exitPath, exitedPath;
  engine::Ref<CharacterPosition> fridgePosition, servingPosition, exitPosition;
};

}  // namespace Rollmira
