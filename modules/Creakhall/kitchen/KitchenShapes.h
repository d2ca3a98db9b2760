#pragma once
// The kinds of blobs and toys.
#include "engine/core/Fields.h"

namespace Creakhall {

enum class NodeShapeEnum { None, Sphere, Heavy, Light };
inline std::span<const engine::EnumName> EnumNames(NodeShapeEnum) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Sphere", 1}, {"Heavy", 2}, {"Light", 3}};
  return names;
}

enum class NodePersonality { Normal, Sad, SuperHappy, Thoughtful, Sleepy };
inline std::span<const engine::EnumName> EnumNames(NodePersonality) {
  static constexpr engine::EnumName names[] = {
      {"Normal", 0}, {"Sad", 1}, {"SuperHappy", 2}, {"Thoughtful", 3}, {"Sleepy", 4}};
  return names;
}

// How a blob holds a toy.
enum class JointType { None, FixedJoint, SpringJoint, SliderJoint, RelativeJoint, WheelJoint, HingeJoint };
inline std::span<const engine::EnumName> EnumNames(JointType) {
  static constexpr engine::EnumName names[] = {{"None", 0},        {"FixedJoint", 1},    {"SpringJoint", 2},
                                               {"SliderJoint", 3}, {"RelativeJoint", 4}, {"WheelJoint", 5},
                                               {"HingeJoint", 6}};
  return names;
}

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
inline std::span<const engine::EnumName> EnumNames(ToyShapeEnum) {
  static constexpr engine::EnumName names[] = {{"None", 0},          {"Ukelele", 1},
                                               {"Apple", 2},         {"Banana", 3},
                                               {"Bone", 4},          {"Carrot", 5},
                                               {"Fishbone", 6},      {"Fork", 7},
                                               {"Knife", 8},         {"Straw", 9},
                                               {"Watermelon", 10},   {"Magnet", 11},
                                               {"BlowTentacle", 12}, {"SuctionTentacle", 13},
                                               {"Cracker", 14},      {"Crown", 15},
                                               {"Diamond", 16},      {"Feather", 17},
                                               {"Moon", 18},         {"Pear", 19},
                                               {"Sapphire", 20},     {"Shroom", 21},
                                               {"SodaBottle", 22},   {"Star", 23}};
  return names;
}

}  // namespace Creakhall
