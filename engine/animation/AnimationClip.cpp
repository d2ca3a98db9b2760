/*
 * Parses tracks and events from lines of text and keeps what a clip derives from them up to date:
 * the order of its events and its length. A reader fills a fresh value before it replaces the old
 * one. Changes through AddTrack, AddEvent and SetLength end in OnLoaded, which sorts and measures
 * again. Sample shows one moment of the clip on an object without a player.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <stdexcept>

#include "engine/animation/PoseMixer.h"
#include "engine/core/Text.h"

namespace engine {

namespace {

// The next word, or what stands in "quotes"; the rest keeps no space in front.
std::string TakeWord(std::string_view& text) {
  bool quoted = !text.empty() && text[0] == '"';
  if (quoted) text.remove_prefix(1);
  // Without a closing quote or another space, find gives npos, and the word takes all that is
  // left.
  size_t end = std::min(text.find(quoted ? '"' : ' '), text.size());
  std::string word(text.substr(0, end));
  text.remove_prefix(std::min(end + (quoted ? 1 : 0), text.size()));
  while (!text.empty() && text[0] == ' ') text.remove_prefix(1);
  return word;
}

}  // namespace

// --- Tracks

float ClipTrack::Duration() const {
  float duration = 0;
  for (const Curve& curve : curves) duration = std::max(duration, curve.Duration());
  // Frames without a curve follow one another evenly: 24 of them at 12 a second last 2 seconds.
  return curves.empty() && frameRate > 0 ? static_cast<float>(frames.size()) / frameRate : duration;
}

const Ref<Asset>& ClipTrack::FrameAt(float time) const {
  // A hair more, so that the third frame at 10 a second begins at 0.2 and not a frame later.
  float number = curves.empty() ? time * frameRate + 1e-3f : curves[0].Evaluate(time);
  return frames[Clamp(FloorToInt(number), 0, static_cast<int>(frames.size()) - 1)];
}

void ClipTrack::Fields(FieldVisitor& f) {
  f("path", path), f("property", property), f("curves", curves), f("frames", frames),
      f("frameRate", frameRate);
}

void ClipTrack::ReadText(std::string_view text) {
  // Filled apart from the track itself, which keeps its old content when the line is refused.
  ClipTrack read;
  std::string trimmed = Trim(text);
  std::string_view rest = trimmed;
  read.path = TakeWord(rest);
  read.property = TakeWord(rest);
  if (rest.empty())
    throw std::invalid_argument(Format("a track needs an object, a value and a curve: '{0}'", text));
  for (const std::string& curve : Split(rest, '|')) read.curves.emplace_back(std::string_view(curve));
  *this = std::move(read);
}

// --- Events

Argument ClipEvent::GetArgument() const {
  // An object wins over a text. A text that parses as a number, such as 0.5, goes out as one.
  if (object) return Argument(object.Get());
  if (argument.empty()) return {};
  Argument result(argument);
  if (ParseFloat(argument, result.number)) result.kind = Argument::Kind::kNumber;
  return result;
}

void ClipEvent::Fields(FieldVisitor& f) {
  f("time", time), f("call", call), f("argument", argument), f("object", object);
}

void ClipEvent::ReadText(std::string_view text) {
  std::string trimmed = Trim(text);
  std::string_view rest = trimmed;
  double seconds;
  // The time must be taken before rest is tested, which || guarantees. Of "0.8 Say hello", "Say
  // hello" is left here; then call becomes Say and argument hello.
  if (!ParseFloat(TakeWord(rest), seconds) || rest.empty())
    throw std::invalid_argument(Format("an event needs a time and the name of an operation: '{0}'", text));
  ClipEvent read{static_cast<float>(seconds), TakeWord(rest)};
  read.argument = rest;
  *this = std::move(read);
}

// --- Clips

AnimationClip::AnimationClip(const std::string& name, std::vector<ClipTrack> tracks,
                             std::vector<ClipEvent> events, ClipWrap wrap)
    : m_Wrap(wrap), m_Tracks(std::move(tracks)), m_Events(std::move(events)) {
  SetName(name);
  OnLoaded();
}

void AnimationClip::Fields(FieldVisitor& f) {
  f("m_Length", m_Length), f("m_Wrap", m_Wrap), f("m_Tracks", m_Tracks), f("m_Events", m_Events);
}

void AnimationClip::OnLoaded() {
  // Stable, so that events at the same time keep their order. The length below relies on the
  // sorting too, as it takes back() for the latest event.
  std::stable_sort(m_Events.begin(), m_Events.end(),
                   [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
  // A set length above 0 wins, even when keys or events lie beyond it; 0 or less means that it is
  // derived.
  length_ = std::max(m_Length, 0.0f);
  if (length_ > 0) return;
  for (const ClipTrack& track : m_Tracks) length_ = std::max(length_, track.Duration());
  if (!m_Events.empty()) length_ = std::max(length_, m_Events.back().time);
}

void AnimationClip::SetLength(float seconds) {
  m_Length = seconds;
  OnLoaded();
}

void AnimationClip::AddTrack(ClipTrack track) {
  m_Tracks.push_back(std::move(track));
  OnLoaded();
}

void AnimationClip::AddEvent(ClipEvent event) {
  if (std::find(m_Events.begin(), m_Events.end(), event) != m_Events.end()) return;
  // This may move the events in memory, so pointers into Events() must not be kept across it.
  m_Events.push_back(std::move(event));
  OnLoaded();
}

void AnimationClip::AddTrack(std::string_view line) {
  ClipTrack track;
  track.ReadText(line);
  AddTrack(std::move(track));
}

void AnimationClip::AddEvent(std::string_view line) {
  ClipEvent event;
  event.ReadText(line);
  AddEvent(std::move(event));
}

void AnimationClip::Sample(SceneObject& object, float time) const {
  PoseMixer mixer(object);
  std::vector<PoseMixer::Slot> slots = mixer.Bind(*this);
  mixer.Add(*this, slots, time, 1);
  std::vector<PendingSwitch> switches;
  mixer.Write(PoseMixer::Missing::kLeave, switches);
  // The switches that the write collected run only once it is done with the whole pose.
  Run(std::move(switches));
}

}  // namespace engine
