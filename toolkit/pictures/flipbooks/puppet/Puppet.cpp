/*
 * Turns lines of text into the flat shapes of a puppet, tells whether a shape shows in a given
 * pose, and computes its rim as a list of points. ReadText fills form, points and corners together
 * and throws on what it can't use; Outline relies on that, since it takes the first two points of
 * an oval or a sheet as measures and those of a blob as its rim. The puppet itself finds clips by
 * the name of a sound and says how long a motion lasts.
 */
#include "toolkit/pictures/flipbooks/puppet/Puppet.h"

#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"

using namespace engine;

namespace Toolkit {

static constexpr float kPi = std::numbers::pi_v<float>;

void PuppetShape::Fields(FieldVisitor& f) {
  f("m_Place", place), f("m_Form", form), f("m_Seen", seen), f("m_Color", color), f("m_Shade", shade);
  f("m_Turn", turn), f("m_Points", points), f("m_Corners", corners);
  f("m_Hinge", hinge), f("m_Slide", slide), f("m_Swing", swing), f("m_Squeeze", squeeze);
  f("m_Fade", fade), f("m_Repeat", repeat), f("m_Step", step);
}

namespace {

float Number(std::string_view text) {
  double number;
  if (!ParseFloat(text, number)) throw std::invalid_argument(std::string(text) + " is no number.");
  return static_cast<float>(number);
}

bool IsPoint(const std::string& word) { return word.find(',') != std::string::npos; }

Vector2 Point(const std::string& text) {
  // Without the limit, npos + 1 would wrap to 0 and "12" would read as the point 12,12. With it
  // the cut falls on the last character and leaves the second half empty.
  size_t comma = std::min(text.find(','), text.size() - 1);
  return {Number(text.substr(0, comma)), Number(text.substr(comma + 1))};
}

}  // namespace

// Goes through the words in a fixed order: place, colour, form, points, options. Points and
// corners are appended, so the shape has to be a fresh one.
void PuppetShape::ReadText(std::string_view text) {
  std::vector<std::string> words = Split(text, ' ');
  // Empty words would shift the fixed places of colour and form.
  std::erase(words, "");
  // Five words are the least: place, colour, form and two points. The count is tested first, so
  // that words[1] exists when the colour is read.
  if (words.size() < 5 || !ParseColor("#" + words[1], color))
    throw std::invalid_argument("A shape is written like \"Head FFDDBF oval 0,0 62,66\".");
  bool known = false;
  for (const EnumName& name : NamesOf<Place>())
    if (name.name == words[0]) {
      place = static_cast<Place>(name.value);
      known = true;
    }
  if (!known) throw std::invalid_argument("Shapes can't hang on " + words[0] + ".");
  if (words[2] != "oval" && words[2] != "blob" && words[2] != "sheet")
    throw std::invalid_argument("There is no form " + words[2] + ".");
  form = words[2] == "oval" ? Form::kOval : words[2] == "blob" ? Form::kBlob : Form::kSheet;
  size_t at = 3;
  // Points go on as long as words hold a comma; the first word without one begins the options. A
  // "!" at the end marks a corner and must come off before the numbers are read: "10,20!" gives
  // the point 10,20 with a 1 in corners, which stays as long as points.
  for (; at < words.size() && IsPoint(words[at]); ++at) {
    std::string& word = words[at];
    corners.push_back(word.back() == '!');
    if (corners.back()) word.pop_back();
    points.push_back(Point(word));
  }
  // A blob needs three points to enclose an area; the other forms need their two pairs of
  // measures.
  if (points.size() < (form == Form::kBlob ? 3u : 2u))
    throw std::invalid_argument("The shape needs more points.");
  // ReadOption moves the index on to the last word it used, and the loop then steps past that.
  for (; at < words.size(); ++at) ReadOption(words, at);
}

void PuppetShape::ReadOption(const std::vector<std::string>& words, size_t& at) {
  static const std::map<std::string, Seen, std::less<>> kSeen = {{"front", Seen::kFront},
                                                                 {"back", Seen::kBack},
                                                                 {"on", Seen::kOn},
                                                                 {"off", Seen::kOff},
                                                                 {"ghost", Seen::kGhost}};
  const std::string& option = words[at];
  // These words stand alone, so the index must not move on here as it does for the options below,
  // which take a value.
  if (auto found = kSeen.find(option); found != kSeen.end()) return void(seen = found->second);
  if (++at == words.size()) throw std::invalid_argument("What is missing after " + option + "?");
  if (option == "shade")
    shade = Number(words[at]);
  else if (option == "turn")
    turn = Number(words[at]);
  else if (option == "swing")
    swing = Number(words[at]);
  else if (option == "squeeze")
    squeeze = Number(words[at]);
  else if (option == "hinge")
    hinge = Point(words[at]);
  else if (option == "slide")
    slide = Point(words[at]);
  else if (option == "step")
    step = Point(words[at]);
  else if (option == "repeat")
    repeat = Number(words[at]);
  else if (option == "fade" && ParseColor("#" + words[at], fade))
    return;
  else
    throw std::invalid_argument("A shape has no " + option + ".");
}

// Front and back split at the same value, and so do on and off, so that of such a pair exactly one
// shows while a curve runs from 0 to 1. A ghost's shapes go with its eyes: a pose whose Eyes are 0
// hides them.
bool PuppetShape::IsSeen(const PuppetPose& pose) const {
  switch (seen) {
    case Seen::kFront:
      return pose[PuppetJoint::Back] < 0.5f;
    case Seen::kBack:
      return pose[PuppetJoint::Back] >= 0.5f;
    case Seen::kOn:
      return pose[PuppetJoint::On] >= 0.5f;
    case Seen::kOff:
      return pose[PuppetJoint::On] < 0.5f;
    case Seen::kGhost:
      return pose[PuppetJoint::Eyes] > 0;
    case Seen::kAlways:
      break;
  }
  return true;
}

static std::vector<Vector2> Oval(Vector2 middle, Vector2 radii) {
  float size = std::max(radii.x, radii.y);
  // Larger ovals get more points, by the larger radius: radii of 62 and 66 give 44. Angles start
  // at the top and run clockwise, the way round that Fill expects.
  int count = size > 80 ? 64 : size > 30 ? 44 : size > 14 ? 32 : size > 5 ? 24 : 14;
  std::vector<Vector2> outline;
  for (int i = 0; i < count; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
    outline.push_back(middle + Vector2(std::sin(angle), std::cos(angle)) * radii);
  }
  return outline;
}

// A round top and a hem in folds that waves. Clockwise from the left end of the hem.
static std::vector<Vector2> Sheet(Vector2 size, float depth, int folds, float wave) {
  std::vector<Vector2> outline;
  // The dome above the shoulder is 1.05 half widths high, so its top comes out at size.y: for
  // 50,120 the shoulder is at 67.5 and the top at 120.
  float shoulder = size.y - size.x * 1.05f;
  outline.emplace_back(-size.x, shoulder / 2);
  for (int i = 0; i <= 20; ++i) {
    float angle = kPi * static_cast<float>(i) / 20;
    outline.emplace_back(-std::cos(angle) * size.x, shoulder + std::sin(angle) * size.x * 1.05f);
  }
  outline.emplace_back(size.x, shoulder / 2);
  // Six steps a fold, from right to left. There must be at least one fold, since the share divides
  // by this.
  int steps = folds * 6;
  for (int i = 0; i <= steps; ++i) {
    float share = static_cast<float>(i) / static_cast<float>(steps), fold = share * static_cast<float>(folds);
    // Zero at whole folds and one halfway between, so the hem hangs down by the depth in mid-fold
    // and comes up to a notch between two. The root makes the folds round instead of pointed.
    float round = std::sqrt(std::abs(std::sin(fold * kPi)));
    // A whole turn of wave brings back the same hem, so a curve from 0 to 1 loops without a jump.
    float flow = std::sin(2 * kPi * (wave + share)) * depth * 0.4f;
    outline.emplace_back(size.x * (1 - 2 * share) + flow * 0.6f, -round * depth + flow);
  }
  return outline;
}

// A smooth closed curve through the points, made of cubic pieces that meet with the same slope. A
// corner has slope zero, which lets the line break there.
static std::vector<Vector2> Blob(const std::vector<Vector2>& points, const std::vector<uint8_t>& corners) {
  std::vector<Vector2> outline;
  size_t count = points.size();
  auto slope = [&](size_t i) {
    // Half the way from the point before to the point after. Adding count before taking 1 keeps
    // the unsigned index from wrapping at the first point.
    return corners[i] ? Vector2() : (points[(i + 1) % count] - points[(i + count - 1) % count]) * 0.5f;
  };
  for (size_t i = 0; i < count; ++i) {
    size_t next = (i + 1) % count;
    Vector2 a = points[i], b = points[next], from = slope(i), to = slope(next);
    // Between two corners the curve is a straight line, for which its start is enough. A piece
    // leaves out its end, as the next one begins there.
    int steps = corners[i] && corners[next] ? 1 : 6;
    for (int k = 0; k < steps; ++k) {
      float t = static_cast<float>(k) / static_cast<float>(steps), s = 1 - t;
      // Halfway, at t = 0.5, this is the mean of both points plus an eighth of the first slope
      // less an eighth of the second.
      outline.push_back(a * (s * s * (1 + 2 * t)) + b * (t * t * (3 - 2 * t)) + from * (t * s * s) -
                        to * (t * t * s));
    }
  }
  return outline;
}

std::vector<Vector2> PuppetShape::Outline(float wave) const {
  if (form == Form::kOval) return Oval(points[0], points[1]);
  // A sheet written "50,120 8,5" reaches 50 to either side, is 120 high and has 5 folds that are 8
  // deep.
  if (form == Form::kSheet) return Sheet(points[0], points[1].x, static_cast<int>(points[1].y), wave);
  return Blob(points, corners);
}

void PuppetVoice::Fields(FieldVisitor& f) { f("m_Name", name), f("m_Clips", clips); }

void Puppet::Fields(FieldVisitor& f) {
  f("m_Scale", m_Scale), f("m_Legs", m_Legs), f("m_Arms", m_Arms), f("m_Neck", m_Neck);
  f("m_HeadHeight", m_HeadHeight), f("m_Chin", m_Chin), f("m_Middle", m_Middle), f("m_Glow", m_Glow),
      f("m_LegWidth", m_LegWidth), f("m_ArmWidth", m_ArmWidth);
  f("m_ArmLength", m_ArmLength), f("m_LegColor", m_LegColor), f("m_ShoeColor", m_ShoeColor);
  f("m_SleeveColor", m_SleeveColor), f("m_SkinColor", m_SkinColor), f("m_BrowColor", m_BrowColor);
  f("m_Eyes", m_Eyes), f("m_Mouth", m_Mouth), f("m_EyeSize", m_EyeSize), f("m_MouthSize", m_MouthSize);
  f("m_FaceTurn", m_FaceTurn), f("m_WalkSeconds", m_WalkSeconds), f("m_RunSeconds", m_RunSeconds);
  f("m_Stride", m_Stride), f("m_Shapes", m_Shapes), f("m_Manner", m_Manner), f("m_Voice", m_Voice);
  f("m_Friend", m_Friend), f("m_FriendAt", m_FriendAt), f("m_FriendDelay", m_FriendDelay);
}

// The first voice of that name counts. An unknown name gives an empty list, so a motion may ask
// for sounds that this puppet doesn't have.
std::vector<Ref<AudioClip>> Puppet::Sounds(const std::string& name) const {
  for (const PuppetVoice& voice : m_Voice)
    if (voice.name == name) return voice.clips;
  return {};
}

// Walking and running take the puppet's own time, whatever seconds the motion holds.
float Puppet::SecondsOf(const PuppetMotion& motion) const {
  return motion.m_Gait == PuppetGait::kWalk  ? m_WalkSeconds
         : motion.m_Gait == PuppetGait::kRun ? m_RunSeconds
                                             : motion.m_Seconds;
}

}  // namespace Toolkit
