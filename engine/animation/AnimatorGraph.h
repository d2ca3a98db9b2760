#pragma once
// What an animator can do, as a text of one line a thing:
//
//   float Speed 0.5                     parameters: float, int, bool, trigger; with the value at the start
//   trigger Poke
//   layer Base Layer                    what follows belongs to it; the first state is where it begins
//   state Idle = Idle                   a state and its clip
//   state Walk = Walk speed 1.5 times Speed tag Moving
//                                       its speed, a parameter that multiplies it, a word to recognise it by
//   state Run = blend Speed: Walk 0, Run 1
//                                       clips mixed by a parameter
//   Idle -> Walk when Speed > 0.1 and not Poke over 0.2
//                                       fades within 0.2 seconds; "over 25%": within that share of Idle
//   Eat -> Idle at 1                    when Eat has come to its end; with "when", both must hold
//   any -> Eat when Poke from 0.5       begins in the middle of Eat
//   layer Face weight 0.5 mask Head, Body/ArmL
//                                       over the layers before it, on these objects and what is below them
//
// A trigger stays set until a transition has used it. "#" begins a remark.
#include <string>
#include <vector>

#include "engine/core/Fields.h"

namespace engine {

struct AnimatorParameter {
  enum class Kind : uint8_t { kFloat, kInt, kBool, kTrigger } kind = Kind::kFloat;
  std::string name;
  float start = 0;
  void Fields(FieldVisitor& f);
};

struct AnimatorMotion {
  std::string clip;
  float at = 0;  // where the blend's parameter gives this clip alone
  void Fields(FieldVisitor& f);
};

struct AnimatorStateData {
  std::string name, tag;
  std::vector<AnimatorMotion> motions;  // by `at`; none: an empty state
  std::string blend;                    // the parameter that mixes them
  float speed = 1;
  std::string speedParameter;
  void Fields(FieldVisitor& f);
};

struct AnimatorCondition {
  enum class Test : uint8_t { kIf, kIfNot, kGreater, kLess, kEqual, kNotEqual } test = Test::kIf;
  std::string parameter;
  float value = 0;
  void Fields(FieldVisitor& f);
};

struct AnimatorTransition {
  std::string from, to;  // from nothing: from any state
  std::vector<AnimatorCondition> conditions;
  float exitTime = -1;  // in laps of the state; below 0: at any time
  float duration = 0;
  bool inSeconds = true;  // else in laps of the state that it leaves
  float offset = 0;       // where the next one begins, in laps
  void Fields(FieldVisitor& f);
};

struct AnimatorLayer {
  std::string name;
  float weight = 1;
  std::vector<std::string> mask;
  std::vector<AnimatorStateData> states;
  std::vector<AnimatorTransition> transitions;
  void Fields(FieldVisitor& f);
};

struct AnimatorGraph {
  std::vector<AnimatorParameter> parameters;
  std::vector<AnimatorLayer> layers;
  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);  // throws std::invalid_argument, naming the line
};

inline std::span<const EnumName> EnumNames(AnimatorParameter::Kind) {
  static constexpr EnumName names[] = {{"float", 0}, {"int", 1}, {"bool", 2}, {"trigger", 3}};
  return names;
}
inline std::span<const EnumName> EnumNames(AnimatorCondition::Test) {
  static constexpr EnumName names[] = {{"if", 0}, {"not", 1}, {">", 2}, {"<", 3}, {"=", 4}, {"!=", 5}};
  return names;
}

}  // namespace engine
