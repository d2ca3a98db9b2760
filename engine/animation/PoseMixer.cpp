/*
 * Blends clips into shared values and writes each result once. Bind turns the tracks of a clip
 * into slots, which are indices into values_; that list only grows, so slots stay valid. Add
 * samples a clip and sums it into the current layer, NextLayer steps down to the next one, and
 * Write closes what is open, writes the values and starts over at the top layer. Switches are only
 * collected by Write, and Run carries them out later.
 */
#include "engine/animation/PoseMixer.h"

#include <algorithm>

#include "engine/animation/AnimationClip.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace engine {

namespace {

using Mix = AnimatedValue::Mix;

// Adds a rotation to a sum of rotations, the short way round.
void AddRotation(float sum[4], const float rotation[4], float weight) {
  float dot = 0;
  for (int i = 0; i < 4; ++i) dot += sum[i] * rotation[i];
  // A quaternion and its negative are the same rotation. Without the flip, two nearly equal
  // rotations of opposite sign would cancel out.
  for (int i = 0; i < 4; ++i) sum[i] += rotation[i] * (dot < 0 ? -weight : weight);
}

void Normalize(float rotation[4]) {
  float length = 0;
  for (int i = 0; i < 4; ++i) length += rotation[i] * rotation[i];
  length = std::sqrt(length);
  // A sum of length zero becomes the identity, 0 0 0 1.
  for (int i = 0; i < 4; ++i) rotation[i] = length > 0 ? rotation[i] / length : i == 3;
}

}  // namespace

// --- Finding

int PoseMixer::ValueFor(SceneObject& object, const AnimatedValue& value) {
  // One host can have several animated values, so its entries are compared one by one. Clips that
  // animate the same value get the same index, and that is how they come to mix.
  auto [first, last] = byHost_.equal_range(value.Host());
  for (auto known = first; known != last; ++known)
    if (values_[known->second].value == value) return known->second;
  Mixed& m = values_.emplace_back();
  m.value = value;
  m.object = Watch(object.GetLife());
  if (value.GetMix() == Mix::kReference) {
    m.restReference = value.ReadReference();
  } else {
    value.Read(m.rest);
    std::copy(m.rest, m.rest + kParts, m.start);
    // Rotation curves speak in degrees, while rest stays a quaternion. A clip that turns only y
    // thus takes x and z from the rest angles.
    if (value.GetMix() == Mix::kRotation) {
      Vector3 degrees = Quaternion{m.rest[0], m.rest[1], m.rest[2], m.rest[3]}.EulerAngles();
      m.start[0] = degrees.x;
      m.start[1] = degrees.y;
      m.start[2] = degrees.z;
    }
  }
  int index = static_cast<int>(values_.size()) - 1;
  byHost_.emplace(value.Host(), index);
  return index;
}

// Gives one slot per track, in track order, because Add pairs them by index. A track that can't be
// bound still leaves its slot, with value -1.
std::vector<PoseMixer::Slot> PoseMixer::Bind(const AnimationClip& clip) {
  std::vector<Slot> slots;
  for (const ClipTrack& track : clip.Tracks()) {
    Slot& slot = slots.emplace_back();
    bool self = track.path.empty() || track.path == ".";
    Ref<SceneObject> object = self ? Ref<SceneObject>(root_) : root_->FindChild(track.path);
    if (!object) continue;  // a clip may serve several figures
    AnimatedValue value;
    bool found = value.Find(*object, track.property, slot.part);
    if (!found || (value.GetMix() == Mix::kReference ? track.frames.empty() : track.curves.empty())) {
      // Tracks are remembered by address, so each is reported once even if the clip is bound
      // again.
      if (std::find(refused_.begin(), refused_.end(), &track) != refused_.end()) continue;
      refused_.push_back(&track);
      Log::Warning(
          Format("Clip {0} can't animate \"{1}\" of {2}.", clip.Name(), track.property, object->Path()),
          &clip);
      continue;
    }
    slot.value = ValueFor(*object, value);
    for (int p = 0; p < kParts; ++p) values_[slot.value].bound[p] |= slot.part < 0 || slot.part == p;
  }
  return slots;
}

bool PoseMixer::Complete(const std::vector<Slot>& slots) const {
  return std::all_of(slots.begin(), slots.end(), [this](const Slot& slot) {
    return slot.value >= 0 && values_[slot.value].value.Host();
  });
}

// A destroyed object matches nothing. A mask whose objects are all gone still has parts, so it
// lets nothing through rather than everything.
bool PoseMixer::Mask::Holds(const SceneObject& object) const {
  return std::any_of(parts.begin(), parts.end(), [&object](const Part& part) {
    auto* limit = static_cast<SceneObject*>(part.object.Target());
    return limit && (part.below ? object.IsBelow(*limit) : limit == &object);
  });
}

// Changes the slots for good: to lift a mask, bind the clip again.
void PoseMixer::Restrict(std::vector<Slot>& slots, const Mask& mask) const {
  if (mask.parts.empty()) return;
  for (Slot& slot : slots) {
    auto* object = slot.value < 0 ? nullptr : static_cast<SceneObject*>(values_[slot.value].object.Target());
    if (object && !mask.Holds(*object)) slot.value = -1;
  }
}

// --- Mixing

void PoseMixer::StartClip(int index) {
  Mixed& m = values_[index];
  // This stamp tells Add that the value is already prepared for the current clip, as several
  // tracks may write parts of one value.
  m.clip = clip_;
  m.frame = nullptr;
  std::copy(m.start, m.start + kParts, m.now);
  std::fill(m.given, m.given + kParts, false);
  touched_.push_back(index);
  // What stands above is reset for each clip, what follows only once per mix, or earlier clips
  // would be lost.
  if (m.mixing) return;
  m.mixing = true;
  m.layer = layer_;
  m.strength = 0;
  m.strongest = nullptr;
  for (int p = 0; p < kParts; ++p) m.layerSum[p] = m.layerWeight[p] = m.sum[p] = m.used[p] = 0;
  mixing_.push_back(index);
}

void PoseMixer::Add(const AnimationClip& clip, const std::vector<Slot>& slots, float time, float weight) {
  // Written this way round, the test turns away a NaN weight as well.
  if (!(weight > 0)) return;
  ++clip_;
  // Only a clip with weight gets here, so empty layers further down don't count as the lowest.
  lowest_ = layer_;
  touched_.clear();
  for (size_t i = 0; i < slots.size() && i < clip.Tracks().size(); ++i) {
    if (slots[i].value < 0) continue;
    const ClipTrack& track = clip.Tracks()[i];
    Mixed& m = values_[slots[i].value];
    if (m.clip != clip_) StartClip(slots[i].value);
    if (!track.frames.empty()) {
      m.frame = &track.FrameAt(time);
      continue;
    }
    int first = std::max(slots[i].part, 0), last = slots[i].part < 0 ? m.value.Parts() : first + 1;
    for (int p = first; p < last; ++p) {
      size_t curve = track.curves.size() == 1 ? 0 : static_cast<size_t>(p - first);
      if (curve >= track.curves.size()) break;
      // A single curve serves all parts and is evaluated once. With two curves for three parts,
      // the third part is not given and takes no weight.
      m.now[p] = curve == 0 && p > first ? m.now[first] : track.curves[curve].Evaluate(time);
      m.given[p] = true;
    }
  }
  // Waits for all tracks, since a rotation needs its three angles together before it becomes a
  // quaternion.
  for (int index : touched_) MixClip(values_[index], weight);
}

void PoseMixer::MixClip(Mixed& m, float weight) {
  // A layer is closed only when its value turns up again in a lower one, or in Write; NextLayer
  // itself touches no values.
  if (m.layer != layer_) CloseLayer(m);
  m.layer = layer_;
  switch (m.value.GetMix()) {
    case Mix::kNumbers:
      for (int p = 0; p < kParts; ++p)
        if (m.given[p]) {
          m.layerSum[p] += m.now[p] * weight;
          m.layerWeight[p] += weight;
        }
      return;
    case Mix::kRotation: {
      Quaternion q = Quaternion::Euler(m.now[0], m.now[1], m.now[2]);
      float rotation[4] = {q.x, q.y, q.z, q.w};
      AddRotation(m.layerSum, rotation, weight);
      break;
    }
    case Mix::kStep:
    case Mix::kReference:
      // Weighs the clip by what the layers above left: after 0.6 above, a full clip below has 0.4
      // and loses. On a tie the clip added first stays.
      if (float strength = weight * (1 - m.used[0]); strength > m.strength) {
        m.strength = strength;
        m.sum[0] = m.now[0];
        m.strongest = m.frame;
      }
      break;
  }
  // Kinds other than numbers are weighed as a whole, in part 0.
  m.layerWeight[0] += weight;
}

// Averages the layer, then gives it its share of what is left. Clips saying 10 and 20 at 0.3 each
// sum to 9 over 0.6, so 15 with a share of 0.6; a full layer below then gets 0.4. Weights beyond 1
// in total only shift the average.
void PoseMixer::CloseLayer(Mixed& m) {
  Mix mix = m.value.GetMix();
  if (mix == Mix::kRotation) Normalize(m.layerSum);
  for (int p = 0; p < kParts; ++p) {
    if (m.layerWeight[p] <= 0) continue;
    float share = (1 - m.used[p]) * std::min(m.layerWeight[p], 1.0f);
    if (mix == Mix::kNumbers) m.sum[p] += m.layerSum[p] / m.layerWeight[p] * share;
    if (mix == Mix::kRotation) AddRotation(m.sum, m.layerSum, share);
    m.used[p] += share;
  }
  for (int p = 0; p < kParts; ++p) m.layerSum[p] = m.layerWeight[p] = 0;
}

// --- Writing

void PoseMixer::WriteValue(Mixed& m, Missing missing, std::vector<PendingSwitch>& switches) {
  if (m.mixing)
    CloseLayer(m);
  else
    for (int p = 0; p < kParts; ++p) {
      // Clears what an earlier mix left behind, so that a value nobody animates now falls back to
      // its rest.
      m.sum[p] = m.used[p] = 0;
      m.strongest = nullptr;
    }
  m.mixing = false;
  if (!m.value.Host()) return;
  // Layer numbers grow downwards, so a smaller one means that the lowest playing layer left this
  // value out.
  bool toRest = missing == Missing::kRest || m.layer < lowest_;
  if (m.value.GetMix() == Mix::kReference) {
    m.value.WriteReference(m.strongest ? m.strongest->Get() : m.restReference.Get());
    return;
  }
  float parts[kParts] = {};
  // Reads first, so that parts no clip writes keep what they have now.
  m.value.Read(parts);
  float before = parts[0];
  if (m.value.GetMix() == Mix::kRotation) {
    if (toRest) AddRotation(m.sum, m.rest, 1 - m.used[0]);
    Normalize(m.sum);
    std::copy(m.sum, m.sum + kParts, parts);
  } else if (m.value.GetMix() == Mix::kStep) {
    parts[0] = m.used[0] > 0 ? m.sum[0] : m.rest[0];
  } else {
    for (int p = 0; p < m.value.Parts(); ++p) {
      // A lone clip saying 10 at weight 0.5, with a rest of 4, gives 5 + 4 * 0.5 = 7 here; the
      // branch below divides 5 by 0.5 and gives the full 10.
      if (toRest && m.bound[p])
        parts[p] = m.sum[p] + m.rest[p] * (1 - m.used[p]);
      else if (m.used[p] > 0)
        parts[p] = m.sum[p] / m.used[p];
    }
  }
  if (!m.value.IsSwitch())
    m.value.Write(parts);
  else if (parts[0] != before)
    switches.push_back({m.value, parts[0]});
}

// Each value must pass through WriteValue before mixing_ is cleared, since that ends its mixing
// flag and lets the next mix start it afresh.
void PoseMixer::Write(Missing missing, std::vector<PendingSwitch>& switches) {
  if (missing == Missing::kRest)
    for (Mixed& m : values_) WriteValue(m, missing, switches);
  else
    for (int index : mixing_) WriteValue(values_[index], missing, switches);
  mixing_.clear();
  layer_ = lowest_ = 0;
}

void Run(std::vector<PendingSwitch> switches) {
  for (PendingSwitch& change : switches) {
    const float parts[AnimatedValue::kParts] = {change.on};
    // Asked right before each write, because the hooks of an earlier switch may have destroyed
    // this host.
    if (change.value.Host()) change.value.Write(parts);
  }
}

}  // namespace engine
