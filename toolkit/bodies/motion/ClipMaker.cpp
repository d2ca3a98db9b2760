// From poses, 30 a second, to a clip with only the keys that it needs.
#include <algorithm>
#include <cmath>
#include <functional>

#include "toolkit/bodies/motion/BodyMover.h"
#include "toolkit/bodies/motion/Moves.h"

namespace Toolkit {

using namespace engine;

namespace {

struct Take {
  std::vector<BodyPose> frames;  // of a loop, the last is the first
  std::vector<MotionEvent> events;
  float seconds = 0, speed = 0;
  bool loops = false;
  // Needs two frames at least, or it divides by 0. 61 frames over 2 seconds are 1/30 apart.
  float Step() const { return seconds / static_cast<float>(frames.size() - 1); }
};

// One animated value of one object.
class TrackMaker {
 public:
  // The kind only sets how an error is measured: kDegrees compares whole turns, so two writings of
  // one turn do not differ.
  enum class Kind { kNumbers, kDegrees };
  TrackMaker(const Take& take, Kind kind, std::vector<Vector3> values, float error)
      : take_(take), kind_(kind), values_(std::move(values)), error_(error) {}

  bool Moves(const Vector3& rest) const {
    return std::any_of(values_.begin(), values_.end(),
                       [&](const Vector3& v) { return Off(v, rest) > error_; });
  }

  // Slopes come first because Split() measures with them. All parts get keys at the same frames,
  // since the error is that of the whole value. Call it once: FindSlopes() only appends.
  ClipTrack Make(const std::string& path, const std::string& property, int parts) {
    FindSlopes();
    kept_.assign(values_.size(), false);
    kept_.front() = kept_.back() = true;
    Split(0, values_.size() - 1);
    ClipTrack track;
    track.path = path;
    track.property = property;
    for (int part = 0; part < parts; ++part) {
      std::vector<CurveKey> keys;
      for (size_t i = 0; i < values_.size(); ++i) {
        float slope = slopes_[i][part];
        if (kept_[i]) keys.push_back({static_cast<float>(i) * take_.Step(), values_[i][part], slope, slope});
      }
      track.curves.emplace_back(std::move(keys));
    }
    return track;
  }

 private:
  float Off(const Vector3& a, const Vector3& b) const {
    return kind_ == Kind::kNumbers ? (a - b).Length() : Angle(Quaternion::Euler(a), Quaternion::Euler(b));
  }

  void FindSlopes() {
    size_t last = values_.size() - 1;
    for (size_t i = 0; i <= last; ++i) {
      // The last frame of a loop is the first again, so frame 0 looks back to last - 1 and the
      // last one ahead to 1. Both ends get the same slope and the seam stays smooth. Without a
      // loop an end has one neighbour, one step away.
      size_t before = i > 0         ? i - 1
                      : take_.loops ? last - 1
                                    : 0,
             after = i < last      ? i + 1
                     : take_.loops ? 1
                                   : last;
      bool both = take_.loops || (i > 0 && i < last);
      slopes_.push_back((values_[after] - values_[before]) / ((both ? 2 : 1) * take_.Step()));
    }
  }

  // Adds a key where the curve between two is farthest off.
  void Split(size_t from, size_t to) {
    float worst = 0, length = static_cast<float>(to - from) * take_.Step();
    size_t at = from;
    for (size_t i = from + 1; i < to; ++i) {
      // A cubic Hermite curve with u from 0 to 1; the slopes are per second, hence times length.
      float u = static_cast<float>(i - from) / static_cast<float>(to - from), u2 = u * u, u3 = u2 * u;
      Vector3 curve = values_[from] * (2 * u3 - 3 * u2 + 1) + slopes_[from] * ((u3 - 2 * u2 + u) * length) +
                      values_[to] * (3 * u2 - 2 * u3) + slopes_[to] * ((u3 - u2) * length);
      float off = Off(curve, values_[i]);
      if (off <= worst) continue;
      worst = off;
      at = i;
    }
    // Neighbouring frames have nothing between them, so worst stays 0 and the splitting ends.
    if (worst <= error_) return;
    kept_[at] = true;
    Split(from, at);
    Split(at, to);
  }

  const Take& take_;
  Kind kind_;
  std::vector<Vector3> values_, slopes_;
  std::vector<uint8_t> kept_;
  float error_;
};

// The same turn, written as near to the one before as can be.
Vector3 Unwound(const Quaternion& turn, Vector3 before) {
  // Euler angles can write a turn in two ways, the second with 180 - x and the others half a turn
  // on. Both are moved by full turns towards before: after 170, an angle of -170 becomes 190, so
  // the curve goes on 20 degrees and not back 340.
  Vector3 angles = turn.EulerAngles(), best;
  float least = 1e9f;
  for (Vector3 other : {angles, Vector3(180 - angles.x, angles.y + 180, angles.z + 180)}) {
    for (int i = 0; i < 3; ++i) other[i] = before[i] + DeltaAngle(before[i], other[i]);
    if ((other - before).SqrLength() >= least) continue;
    least = (other - before).SqrLength();
    best = other;
  }
  return best;
}

// Keeps references to plan, mesh and take, which must outlive it, and works once, as Make() moves
// the tracks out.
class ClipMaker {
 public:
  ClipMaker(const BodyPlan& plan, const MeshLists& mesh, const Take& take)
      : plan_(plan), mesh_(mesh), take_(take) {}

  std::vector<ClipTrack> Make() {
    for (int bone = 0; bone < static_cast<int>(plan_.skeleton.Bones().size()); ++bone) AddBone(bone);
    // A face shows what it can.
    static const std::vector<std::string_view> kShapes[kFaceChannels] = {
        {"Smile", "Happy", "Laugh", "Like", "Yum", "Cheer", "VeryHappy", "MouthReactHappy"},
        {"Blink", "Sleep", "EyeBlink"},
        {"Open", "Surprised", "Surprise", "Oh", "Quack", "Sing", "Bark", "Gulp", "Howl", "Laugh", "Happy",
         "MouthReactSurprised"},
        {"Sad", "Sick", "Sigh", "Dislike", "Doubt", "MouthSadLoop"},
        {"Chew", "Eat", "Puff", "Gulp", "Quack", "Smile", "MouthChewClosed"}};
    for (int i = 0; i < kFaceChannels; ++i) AddFace(i, kShapes[i]);
    return std::move(tracks_);
  }

 private:
  void AddBone(int bone) {
    std::vector<Vector3> turns, places, scales;
    for (const BodyPose& pose : take_.frames) {
      turns.push_back(Unwound(pose.turn[bone], turns.empty() ? Vector3() : turns.back()));
      places.push_back(plan_.Offset(bone) + pose.move[bone]);
      scales.push_back(pose.scale[bone]);
    }
    std::string path = plan_.Path(bone);
    Add(path, "rotation", TrackMaker(take_, TrackMaker::Kind::kDegrees, std::move(turns), 0.6f), {});
    Add(path, "position", TrackMaker(take_, TrackMaker::Kind::kNumbers, std::move(places), 0.004f),
        plan_.Offset(bone));
    Add(path, "scale", TrackMaker(take_, TrackMaker::Kind::kNumbers, std::move(scales), 0.004f), {1, 1, 1});
  }

  void AddFace(int channel, const std::vector<std::string_view>& names) {
    for (std::string_view name : names) {
      auto known = [&](const BlendShape& shape) { return shape.name == name; };
      // The first name that the mesh has wins, so the order of names is the order of choice; with
      // none the channel gets no track.
      if (std::none_of(mesh_.blendShapes.begin(), mesh_.blendShapes.end(), known)) continue;
      std::vector<Vector3> values;
      for (const BodyPose& pose : take_.frames) values.emplace_back(std::min(pose.face[channel], 100.0f), 0);
      return Add(".", "blend." + std::string(name),
                 TrackMaker(take_, TrackMaker::Kind::kNumbers, std::move(values), 1), {}, 1);
    }
  }

  void Add(const std::string& path, const std::string& property, TrackMaker track, const Vector3& rest,
           int parts = 3) {
    if (track.Moves(rest)) tracks_.push_back(track.Make(path, property, parts));
  }

  const BodyPlan& plan_;
  const MeshLists& mesh_;
  const Take& take_;
  std::vector<ClipTrack> tracks_;
};

Take TakeOf(const BodyPlan& plan, const BodyMotion& motion, const Manner& manner) {
  BodyMover mover(plan, motion, manner);
  Take take{{}, {}, mover.Seconds(), mover.Speed(), motion.Loops()};
  // One second gives 31 frames, both ends included; even the shortest motion gets the two that
  // Step() needs.
  int count = std::max(2, RoundToInt(take.seconds * 30) + 1);
  for (int i = 0; i < count; ++i)
    take.frames.push_back(mover.At(take.seconds * static_cast<float>(i) / static_cast<float>(count - 1)));
  // Makes the ends match exactly, as FindSlopes() takes for granted.
  if (take.loops) take.frames.back() = take.frames.front();
  // Event times are divided by the pace: at pace 2, one at 3 seconds comes at 1.5.
  for (const MotionEvent& event : motion.Events())
    take.events.push_back({event.time / manner.pace, event.call});
  if (!mover.Steps()) return take;
  for (const Limb& leg : plan.legs) {
    // With more than four legs only the front row calls.
    if (leg.row > 0 && plan.legs.size() > 4) continue;
    std::string call = std::string(leg.right ? "Right" : "Left") + (leg.front ? "Paw" : "Step");
    take.events.push_back({Repeat(mover.Steps()->PhaseOf(leg), 1) * take.seconds, call});
  }
  return take;
}

void Cut(Take& take, float from, float to) {
  if (from <= 0 && to >= take.seconds) return;
  float step = take.Step();
  int last = static_cast<int>(take.frames.size()) - 1;
  // The limits leave at least two frames. From 0.5 to 1.5 of 61 frames in 2 seconds gives 15 to
  // 45: 31 frames, 1 second.
  int begin = Clamp(RoundToInt(from / step), 0, last - 1), end = last;
  if (to < take.seconds) end = Clamp(RoundToInt(to / step), begin + 1, last);
  take.frames = std::vector<BodyPose>(take.frames.begin() + begin, take.frames.begin() + end + 1);
  // An event right at to is dropped, one right at from stays and moves to 0.
  std::erase_if(take.events, [&](const MotionEvent& event) { return event.time < from || event.time >= to; });
  for (MotionEvent& event : take.events) event.time -= from;
  take.seconds = static_cast<float>(end - begin) * step;
  take.loops = false;
}

void RepeatLaps(Take& take, int laps) {
  if (laps < 2) return;
  std::vector<BodyPose> frames = take.frames;
  std::vector<MotionEvent> events = take.events;
  for (int i = 1; i < laps; ++i) {
    // Each further lap leaves out its first frame, as the last of the lap before stands for it: 61
    // frames in 3 laps make 61 + 2 * 60 = 181.
    take.frames.insert(take.frames.end(), frames.begin() + 1, frames.end());
    for (const MotionEvent& event : events)
      take.events.push_back({event.time + take.seconds * static_cast<float>(i), event.call});
  }
  // Only now, as the events above are moved by the seconds of one lap.
  take.seconds *= static_cast<float>(laps);
  take.loops = false;
}

void Stretch(Take& take, float seconds) {
  if (seconds <= 0) return;
  // From 1 second to 2, events come twice as late and the speed halves, so the ground covered
  // stays the same. The frames need no change, as Step() follows from the seconds.
  float share = seconds / take.seconds;
  for (MotionEvent& event : take.events) event.time *= share;
  take.speed /= share;
  take.seconds = seconds;
}

}  // namespace

MadeClip MakeClip(const BodyPlan& plan, const MeshLists& mesh, const BodyMotion& motion, const Manner& manner,
                  const Move& move) {
  // The order counts: from and to are in the take's time before laps or stretching, and
  // move.seconds is the length of all laps together.
  Take take = TakeOf(plan, motion, manner);
  Cut(take, move.from, move.to);
  RepeatLaps(take, move.laps);
  Stretch(take, move.seconds);
  std::vector<ClipEvent> events;
  for (const MotionEvent& event : take.events) {
    const std::string call = move.NameOf(event.call);
    if (!call.empty()) events.emplace_back().ReadText(std::to_string(event.time) + " " + call);
  }
  auto clip = MakeAsset<AnimationClip>(move.clip, ClipMaker(plan, mesh, take).Make(), std::move(events),
                                       take.loops ? ClipWrap::kLoop : ClipWrap::kOnce);
  // Tracks that stay at rest were dropped, so the keys alone may not tell the length.
  clip->SetLength(take.seconds);
  return {clip, take.speed};
}

}  // namespace Toolkit
