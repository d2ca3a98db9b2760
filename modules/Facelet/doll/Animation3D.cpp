/*
 * Reads the doll's poses, moves and face steps from short texts and builds animation clips out of
 * them. A pose holds one amount for each joint curve, and a move says when a pose is held or
 * swung. On loading, MakeClip samples the moves of an act, adds their shares to the joints' rest
 * values and keys the result. Find and Set then hand out pointers into acts, and ActSounds::Of
 * compares such pointers to find an act's sound.
 */
#include "modules/Facelet/doll/Animation3D.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

using namespace engine;

namespace Facelet {

// --- The doll's joints

namespace {

// One animated property of a joint: its value when nothing moves it, and the floor below which no
// key may fall.
struct JointCurve {
  const char *path, *property;
  float rest, least;
};
enum CurveIndex : size_t {
  kHigh,
  kBow,
  kTwist,
  kSway,
  kNod,
  kTurn,
  kTilt,
  kStretch,
  kLiftL,
  kOutL,
  kLiftR,
  kOutR,
  kFootL,
  kFootR,
  kKickL,
  kSpreadL,
  kKickR,
  kSpreadR,
  kCurves
};
constexpr float kFree = -1000;
// The rows must stand in the order of CurveIndex, as poses and MakeClip find them by number. A
// foot's floor is its rest height, so it can rise but not sink.
constexpr JointCurve kJointCurves[kCurves] = {
    {"Hips", "position.y", 1.02f, 0.86f},       {"Hips", "rotation.x", 0, kFree},
    {"Hips", "rotation.y", 0, kFree},           {"Hips", "rotation.z", 0, kFree},
    {"Hips/Neck", "rotation.x", 0, kFree},      {"Hips/Neck", "rotation.y", 0, kFree},
    {"Hips/Neck", "rotation.z", 0, kFree},      {"Hips/Neck", "scale.y", 1, 0.8f},
    {"Hips/ShoulderL", "rotation.x", 0, kFree}, {"Hips/ShoulderL", "rotation.z", -22, kFree},
    {"Hips/ShoulderR", "rotation.x", 0, kFree}, {"Hips/ShoulderR", "rotation.z", 22, kFree},
    {"LeftLeg", "position.y", 1.06f, 1.06f},    {"RightLeg", "position.y", 1.06f, 1.06f},
    {"LeftLeg", "rotation.x", 0, kFree},        {"LeftLeg", "rotation.z", 0, kFree},
    {"RightLeg", "rotation.x", 0, kFree},       {"RightLeg", "rotation.z", 0, kFree}};

// Forward, down, outward and up are positive; L is the arm on the left of the screen.
struct Word {
  const char* name;
  std::vector<std::pair<CurveIndex, float>> curves;
};
// Mirrored words take opposite signs: "out 10" brings the arms from -22 and 22 to -32 and 32.
// "hop" raises hips and feet alike, where "sink" lowers the hips alone.
const std::vector<Word>& Words() {
  static const std::vector<Word> words = {{"hop", {{kHigh, 1}, {kFootL, 1}, {kFootR, 1}}},
                                          {"sink", {{kHigh, -1}}},
                                          {"bow", {{kBow, -1}}},
                                          {"twist", {{kTwist, 1}}},
                                          {"sway", {{kSway, 1}}},
                                          {"nod", {{kNod, -1}}},
                                          {"turn", {{kTurn, 1}}},
                                          {"tilt", {{kTilt, 1}}},
                                          {"stretch", {{kStretch, 1}}},
                                          {"lift", {{kLiftL, 1}, {kLiftR, 1}}},
                                          {"liftL", {{kLiftL, 1}}},
                                          {"liftR", {{kLiftR, 1}}},
                                          {"out", {{kOutL, -1}, {kOutR, 1}}},
                                          {"outL", {{kOutL, -1}}},
                                          {"outR", {{kOutR, 1}}},
                                          {"kickL", {{kKickL, 1}}},
                                          {"kickR", {{kKickR, 1}}},
                                          {"spread", {{kSpreadL, -1}, {kSpreadR, 1}}},
                                          {"spreadL", {{kSpreadL, -1}}},
                                          {"spreadR", {{kSpreadR, 1}}}};
  return words;
}

float Number(const std::string& text) {
  double number;
  if (!ParseFloat(text, number)) throw std::invalid_argument(text + " is no number");
  return static_cast<float>(number);
}

}  // namespace

// --- As text

void Pose::ReadText(std::string_view text) {
  std::vector<std::string> parts = Split(std::string(text), ' ');
  // A name and then pairs, so the count must be odd: "Bow bow 40 nod 12" has five parts and sets
  // kBow to -40 and kNod to -12.
  if (parts.size() % 2 == 0) throw std::invalid_argument("a pose is written like \"Bow bow 40 nod 12\"");
  name = parts[0];
  amounts.assign(kCurves, 0);
  for (size_t i = 1; i < parts.size(); i += 2) {
    auto word =
        std::find_if(Words().begin(), Words().end(), [&](const Word& one) { return one.name == parts[i]; });
    if (word == Words().end()) throw std::invalid_argument("no joint does " + parts[i]);
    // Amounts add up: "lift 10 liftL 5" gives the left arm 15 and the right one 10.
    for (auto [curve, factor] : word->curves) amounts[curve] += factor * Number(parts[i + 1]);
  }
}

void Move::ReadText(std::string_view text) {
  std::vector<std::string> words = Split(std::string(text), ' ');
  std::vector<std::string> times = Split(words[0], '-');
  if (words.size() < 2 || words.size() > 3 || times.size() != 2)
    throw std::invalid_argument("a move is written like \"0.3-1.9 Chuckle 8\"");
  from = Number(times[0]);
  until = Number(times[1]);
  // ShareAt divides by this span, so it must not be zero.
  if (until <= from) throw std::invalid_argument("a move ends after it has begun");
  pose = words[1];
  swings = words.size() > 2 ? static_cast<int>(Number(words[2])) : 0;
}

void FaceStep::ReadText(std::string_view text) {
  std::vector<std::string> words = Split(std::string(text), ' ');
  if (words.size() != 2) throw std::invalid_argument("a step is written like \"0.3 Happy\"");
  time = Number(words[0]);
  for (const EnumName& name : NamesOf<Expressions>())
    if (words[1] == name.name) {
      expression = static_cast<Expressions>(name.value);
      return;
    }
  throw std::invalid_argument("there is no expression " + words[1]);
}

void Animations3DClass::Fields(FieldVisitor& f) {
  f("clip", anim3D), f("moves", moves), f("loops", loops), f("stays", stays), f("holds", holds);
  f("eyes", eyes), f("mouth", mouth);
  f("soundDelay", soundDelay), f("isVoiceSound", isVoiceSound), f("fadeTime", fadeTime);
}

void AnimationSet::ReadText(std::string_view text) {
  std::vector<std::string> words = Split(text, ' ');
  name = words[0];
  if (words.size() < 2) throw std::invalid_argument("a set is written like \"Idle Wave:0,1 Sneeze*3\"");
  for (size_t i = 1; i < words.size(); ++i) {
    size_t end = words[i].find_first_of(":*");
    std::string clip = words[i].substr(0, end),
                rest = end == std::string::npos ? "" : words[i].substr(end + 1);
    // "Idle Wave:0,1 Sneeze*3" gives Wave twice, as variants 0 and 1, and Sneeze three times as
    // variant 0. A bare clip counts once.
    std::vector<std::string> faces{"0"};
    if (end != std::string::npos && words[i][end] == '*')
      faces.assign(static_cast<size_t>(Number(rest)), "0");
    if (end != std::string::npos && words[i][end] == ':') faces = Split(rest, ',');
    for (const std::string& face : faces) {
      clips.push_back(clip);
      variants.push_back(static_cast<int>(Number(face)));
    }
  }
}

// --- From moves to a clip

constexpr float kEase = 0.28f;

// A held pose needs time to ease out: one written for 0.3-1.9 ends at 1.9 + 0.28 = 2.18. Swings
// are back at zero by until.
float Move::End() const { return swings ? until : until + std::min(kEase, until - from); }
float Move::ShareAt(float time) const {
  if (swings) {
    // Whole sine waves, so the share is 0 at both ends. "0.3-1.9 Chuckle 8" takes 0.2 seconds for
    // each, and goes to -1 as well, which is the pose turned round.
    float lap = Clamp01((time - from) / (until - from));
    return std::sin(2 * std::numbers::pi_v<float> * lap * static_cast<float>(swings));
  }
  constexpr float kOver = 1.1f;
  // in runs from -1 to 0, which takes the share from 0 over a peak of about 1.045 back to 1; out
  // then brings it smoothly to 0. A move shorter than 0.28 eases over its own length, so it is
  // fully in before it begins to leave.
  float ease = std::min(kEase, until - from), in = Clamp01((time - from) / ease) - 1,
        out = Clamp01((time - until) / ease);
  return 1 + (kOver + 1) * in * in * in + kOver * in * in - out * out * (3 - 2 * out);
}

const Pose* Animation3D::FindPose(const std::string& name) const {
  auto pose = std::find_if(poses.begin(), poses.end(), [&name](const Pose& one) { return one.name == name; });
  if (pose != poses.end()) return &*pose;
  Log::Error("The doll knows no pose " + name, this);
  return nullptr;
}

Ref<AnimationClip> Animation3D::MakeClip(const Animations3DClass& act) const {
  constexpr float kStep = 1 / 30.f;
  std::vector<std::pair<const Move*, const Pose*>> moves;
  float length = 0;
  for (const Move& move : act.moves) {
    // Acts that loop, stay or hold stop at until, with no time to ease out. A move whose pose
    // isn't found still counts towards the length.
    length = std::max(length, act.loops || act.stays || act.holds ? move.until : move.End());
    if (const Pose* pose = FindPose(move.pose)) moves.emplace_back(&move, pose);
  }
  std::vector<ClipTrack> tracks;
  for (size_t i = 0; i < kCurves; ++i) {
    const JointCurve& joint = kJointCurves[i];
    bool moved = std::any_of(moves.begin(), moves.end(),
                             [i](const auto& one) { return one.second->amounts.at(i) != 0; });
    // A joint that no move touches gets just two keys at rest. Others get about 30 a second: 2.18
    // seconds make 66 steps, and the last key falls on the end.
    int steps = moved ? static_cast<int>(std::ceil(length / kStep)) : 1;
    std::vector<CurveKey> keys;
    for (int step = 0; step <= steps; ++step) {
      float time = length * static_cast<float>(step) / static_cast<float>(steps), value = joint.rest;
      for (auto [move, pose] : moves) {
        // A held pose in a loop counts in full throughout, whatever its times, so the end meets
        // the start. With holds this goes for moves that span the whole act; comparing floats for
        // equality works, as length was copied from one of these untils.
        const bool lastsAll = act.loops || (act.holds && move->from == 0 && move->until == length);
        value += pose->amounts[i] * (lastsAll && !move->swings ? 1 : move->ShareAt(time));
      }
      // The floor comes after the adding: "sink 0.3" would bring the hips to 0.72, and they stop
      // at 0.86.
      keys.push_back({time, std::max(value, joint.least)});
    }
    Curve curve(std::move(keys));
    curve.Smooth();
    tracks.push_back({joint.path, joint.property, {curve}, {}, 0});
  }
  return MakeAsset<AnimationClip>(act.anim3D, std::move(tracks), std::vector<ClipEvent>{},
                                  act.loops   ? ClipWrap::kLoop
                                  : act.stays ? ClipWrap::kClampForever
                                              : ClipWrap::kOnce);
}

// variant goes down only on acts with this clip name, so 1 means the second of them. The pointer
// leads into acts and is good only while that list stays as it is.
Animation3D::Entry Animation3D::Find(const std::string& clip, int variant) const {
  for (const Animations3DClass& act : acts)
    if (act.anim3D == clip && variant-- == 0) return &act;
  return nullptr;
}

std::vector<Animation3D::Entry> Animation3D::Set(const std::string& name) const {
  // Sets that share the name are joined; an unknown name gives an empty list without an error.
  std::vector<Entry> entries;
  for (const AnimationSet& set : sets) {
    if (set.name != name) continue;
    for (size_t i = 0; i < set.clips.size(); ++i) {
      Entry entry = Find(set.clips[i], set.variants.at(i));
      if (entry)
        entries.push_back(entry);
      else
        Log::Error("The doll has no " + set.clips[i], this);
    }
  }
  return entries;
}

ActSounds::Clips ActSounds::Of(const Animation3D& catalogue, Animation3D::Entry entry) const {
  // Rows are matched by address, so an entry from outside the catalogue, such as one made up for a
  // trial, finds no sound.
  auto row = std::ranges::find_if(
      sounds, [&](const Row& one) { return catalogue.Find(one.act, one.variant) == entry; });
  return row == sounds.end() ? Clips() : row->clips;
}

void Animation3D::OnLoaded() {
  // Cleared first, so loading again doesn't double the clips. Acts without moves get none, but
  // Find still returns them.
  clips_.clear();
  for (const Animations3DClass& act : acts)
    if (!act.moves.empty()) clips_.push_back(MakeClip(act));
}

}  // namespace Facelet
