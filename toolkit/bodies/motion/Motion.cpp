/*
 * Reads the texts of motions and manners into numbers, then sorts the poses into one row of keys
 * for each channel. The readers go word by word and throw std::invalid_argument at a word they
 * don't know. OnLoaded builds the keys and the length from the fields, so it must run after these
 * are filled and before Keys or Seconds is asked. It clears the old keys first and can run again.
 */
#include "toolkit/bodies/motion/Motion.h"

#include <algorithm>
#include <stdexcept>

#include "toolkit/words/Words.h"

namespace Toolkit {

using namespace engine;

// --- Reading

static std::invalid_argument Unknown(const std::string& what, const std::string& word) {
  return std::invalid_argument(what + " can't be \"" + word + "\"");
}

// Values of channels, "right lift 90 bend 20": both sides unless one is named.
class ChannelReader {
 public:
  // A named side holds for the channels after it until another is named. False means that no
  // number was taken, so the caller can try the word as one of its own.
  bool Read(const std::string& word, Words& words, std::vector<ChannelValue>& values) {
    if (word == "right" || word == "left" || word == "both") {
      side_ = word;
      return true;
    }
    int channel = ChannelNamed(word);
    if (channel < 0) return false;
    float value = words.Number();
    // The right channel of a pair comes first and the left one is next to it. A channel without a
    // pair is stored once, whatever the side.
    if (side_ != "left" || !IsPair(channel)) values.push_back({channel, value});
    if (side_ != "right" && IsPair(channel)) values.push_back({channel + 1, value});
    return true;
  }

 private:
  std::string side_ = "both";
};

void MotionPose::ReadText(std::string_view text) {
  *this = {};
  Words words(text);
  time = words.Number();
  // One reader for each text, so a side named in one pose doesn't reach the next.
  ChannelReader channels;
  while (words.More()) {
    std::string word = words.Next();
    if (word == "in")
      move = words.Number();
    else if (word == "rest")
      rest = true;
    else if (!channels.Read(word, words, values))
      throw Unknown("a pose", word);
  }
}

void MotionBeat::ReadText(std::string_view text) {
  *this = {};
  Words words(text);
  ChannelReader channels;
  while (words.More()) {
    std::string word = words.Next();
    // Channels are tried first, so a new channel with the name of a word below would hide that
    // word.
    if (channels.Read(word, words, values)) continue;
    if (word == "times")
      times = words.Number();
    else if (word == "late")
      late = words.Number();
    else if (word == "from")
      from = words.Number();
    else if (word == "to")
      to = words.Number();
    else if (word == "turns")
      turns = true;
    else if (word == "half")
      half = true;
    else
      throw Unknown("a beat", word);
  }
}

void MotionLeap::ReadText(std::string_view text) {
  // All three fields are written below, so nothing is reset first.
  Words words(text);
  from = words.Number();
  if (words.Next() != "to") throw std::invalid_argument("a leap needs its times: 0.3 to 0.7 high 0.2");
  to = words.Number();
  if (words.Next() != "high") throw std::invalid_argument("a leap needs a height: 0.3 to 0.7 high 0.2");
  high = words.Number();
}

void MotionEvent::ReadText(std::string_view text) {
  Words words(text);
  time = words.Number();
  call = words.Next();
  while (words.More()) call += " " + words.Next();
}

void MotionGait::ReadText(std::string_view text) {
  *this = {};
  Words words(text);
  std::string name = words.Next();
  // The kind was reset to kNone, so a name that isn't found is still kNone here. The word "none"
  // is refused in the same way.
  for (const EnumName& known : NamesOf<Kind>())
    if (known.name == name) kind = static_cast<Kind>(known.value);
  if (kind == Kind::kNone) throw Unknown("a gait", name);
  // Each word points at the field it fills; a new number of a gait needs an entry here to be
  // readable.
  const std::pair<const char*, float*> numbers[] = {
      {"step", &step}, {"ground", &ground}, {"lift", &lift},   {"bounce", &bounce},
      {"sway", &sway}, {"waddle", &waddle}, {"twist", &twist}, {"arms", &arms},
      {"nod", &nod},   {"roll", &roll},     {"hop", &hop},     {"rock", &rock}};
  while (words.More()) {
    std::string word = words.Next();
    auto number =
        std::find_if(std::begin(numbers), std::end(numbers), [&](auto& one) { return one.first == word; });
    if (number == std::end(numbers)) throw Unknown("a gait", word);
    *number->second = words.Number();
  }
}

void Manner::ReadText(std::string_view text) {
  *this = {};
  Words words(text);
  ChannelReader channels;
  while (words.More()) {
    std::string word = words.Next();
    if (channels.Read(word, words, pose)) continue;
    if (word == "pace")
      pace = words.Number();
    else if (word == "size")
      size = words.Number();
    else if (word == "quick")
      quick = words.Number();
    else if (word == "loose")
      loose = words.Number();
    else if (word == "draw")
      draw = words.Number();
    else if (word == "weight")
      weight = words.Number();
    else if (word == "hops")
      hops = true;
    else
      throw Unknown("a manner", word);
  }
}

// A channel named twice counts twice: "lift 4 lift 3" gives 7.
float Manner::Of(int channel) const {
  float sum = 0;
  for (const ChannelValue& one : pose)
    if (one.channel == channel) sum += one.value;
  return sum;
}

// --- The motion

void BodyMotion::Fields(FieldVisitor& f) {
  // The keys and seconds_ are not among the fields, as OnLoaded derives them.
  f("m_Seconds", m_Seconds), f("m_Loop", m_Loop), f("m_Touch", m_Touch), f("m_Gait", m_Gait);
  f("m_Poses", m_Poses), f("m_Beats", m_Beats), f("m_Leaps", m_Leaps), f("m_Events", m_Events);
}

// Channel numbers are used as indexes into keys_ and ChannelValues. Fields can bring in any
// number, so those out of range must go before AddKeys runs.
static void DropUnknown(std::vector<ChannelValue>& values) {
  std::erase_if(values, [](const ChannelValue& one) { return one.channel < 0 || one.channel >= kChannels; });
}

void BodyMotion::OnLoaded() {
  for (MotionPose& pose : m_Poses) DropUnknown(pose.values);
  for (MotionBeat& beat : m_Beats) DropUnknown(beat.values);
  for (std::vector<Key>& keys : keys_) keys.clear();
  float last = 0;
  // Poses are taken in the order they are written; each one's time is measured from the one
  // before.
  for (const MotionPose& pose : m_Poses) {
    AddKeys(pose, last);
    last = pose.time;
  }
  seconds_ = m_Seconds;
  if (seconds_ > 0) return;
  // Leaves time to settle: a last pose at 1.6 s and a leap that ends at 1.3 s give the larger of
  // 1.95 and 1.8.
  seconds_ = last + 0.35f;
  for (const MotionLeap& leap : m_Leaps) seconds_ = std::max(seconds_, leap.to + 0.5f);
}

void BodyMotion::AddKeys(const MotionPose& pose, float before) {
  constexpr float kMove = 0.32f;
  float time = pose.time - before;
  // Without "in", a move takes 0.32 s or the whole gap if that is shorter: a first pose at 0.3 s
  // moves for 0.3 s. A pose at 0 gets 0.01, which is nearly a jump.
  float move = pose.move >= 0 ? pose.move : time > 0 ? std::min(kMove, time) : 0.01f;
  for (int channel = 0; pose.rest && channel < kChannels; ++channel) {
    // Arms go back to kOwn, a mark that MotionValues replaces by the figure's own lift.
    float rest = channel == kLift || channel == kLeftLift ? kOwn : 0;
    std::vector<Key>& keys = keys_[channel];
    // Channels without keys stay empty, and those already at rest need no second key.
    if (!keys.empty() && keys.back().value != rest) keys.push_back({pose.time, rest, move});
  }
  for (const ChannelValue& one : pose.values) {
    std::vector<Key>& keys = keys_[one.channel];
    // Values named beside "rest" win over it: "1.6 rest smile 50" first adds a key of 0 to a used
    // smile, then replaces it by 50. The times are copies of one number, so == is exact.
    if (!keys.empty() && keys.back().time == pose.time) keys.pop_back();
    keys.push_back({pose.time, one.value, move});
  }
}

}  // namespace Toolkit
