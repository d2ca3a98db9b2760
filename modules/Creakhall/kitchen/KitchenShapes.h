#pragma once
// The kinds of blobs and toys.
#include "engine/core/Fields.h"

namespace Creakhall {

enum class NodeShapeEnum { None, Sphere, Heavy, Light };

enum class NodePersonality { Normal, Sad, SuperHappy, Thoughtful, Sleepy };

// How a blob holds a toy.
enum class JointType { None, FixedJoint, SpringJoint, SliderJoint, RelativeJoint, WheelJoint, HingeJoint };

enum class ToyShapeEnum {
  None,
  Ukelele,
  Apple,
  Banana,
  Bone,
  Carrot,
  Fishbone,
  Fork,
  Knife,
  Straw,
  Watermelon,
  Magnet,
  BlowTentacle,
  SuctionTentacle,
  Cracker,
  Crown,
  Diamond,
  Feather,
  Moon,
  Pear,
  Sapphire,
  Shroom,
  SodaBottle,
  Star
};

}  // namespace Creakhall
