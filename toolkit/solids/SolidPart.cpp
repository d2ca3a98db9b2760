/*
 * Reads one line of text into a SolidPart: first the form, then a colour or a "$name", then
 * options in any order. Words that aren't known here are offered to `copies`, and what that
 * refuses throws std::invalid_argument. SolidBuilder relies on the checks made here.
 */
#include "toolkit/solids/SolidPart.h"

#include <algorithm>

using namespace engine;

namespace Toolkit {

// In the order of SolidPart::Form, because ReadText() casts the index to it.
static const std::vector<std::string> kForms = {"box",   "ball", "tube",  "ring", "turned",
                                                "shade", "fade", "lines", "fill"};

static std::vector<Vector2> Points(Words& words) {
  std::vector<Vector2> line;
  while (words.MoreNumbers()) {
    std::vector<float> n = words.Numbers(2, 2);
    line.push_back({n[0], n[1]});
  }
  return line;
}

static Vector3 SizeOf(SolidPart::Form form, Words& words) {
  bool isFlat = form == SolidPart::Form::kShade || form == SolidPart::Form::kFade;
  std::vector<float> n = words.Numbers(isFlat ? 2 : 1, isFlat ? 2 : 3);
  if (n.size() == 2 && !isFlat) throw std::invalid_argument("a size has one number or three");
  // One number counts for all three axes; shade and fade have exactly two and get 0 for z.
  return n.size() == 1 ? Vector3(n[0], n[0], n[0]) : Vector3(n[0], n[1], isFlat ? 0 : n[2]);
}

// The part is reset before the text is stored, so `written` must not point into its own `text`.
void SolidPart::ReadText(std::string_view written) {
  *this = {};
  text = written;
  Words words(written);
  // Empty text looks for "", which is no form, and ends in the exception below.
  auto found = std::find(kForms.begin(), kForms.end(), words.More() ? words.Next() : "");
  if (found == kForms.end()) throw std::invalid_argument("a part begins with one of " + Join(kForms, ", "));
  form = static_cast<Form>(found - kForms.begin());
  if (words.Peek().starts_with('$'))
    colorName = words.Next().substr(1);
  else
    color = below = words.Color();
  while (words.More()) {
    const std::string& what = words.Next();
    // For a fade "to" is followed by a colour, for others by a point, so this case must come
    // before the general one.
    if (what == "to" && form == Form::kFade)
      below = words.Color();
    else if (what == "at" || what == "from")
      at = words.Triple();
    else if (what == "to")
      to = words.Triple();
    else if (what == "size")
      size = SizeOf(form, words);
    else if (what == "turn")
      turn = words.Triple();
    else if (what == "sides")
      sides = Clamp(words.Whole(), 3, 96);
    else if (what == "round")
      round = words.Number();
    else if (what == "edge")
      edge = words.Number();
    else if (what == "lean")
      lean = words.Number();
    else if (what == "mirror")
      mirror = true;
    else if (what == "shines")
      shines = true;
    else if (what == "wide") {
      std::vector<float> n = words.Numbers(1, 2);
      // A single number is first and last at once: "wide 0.3" gives 0.3 for both.
      wide = {n[0], n.back()};
    } else if (what == "line")
      lines.push_back(Points(words));
    else if (!copies.Read(what, words))
      throw std::invalid_argument("a part can't be \"" + what + "\"");
  }
  bool needsLine = form == Form::kTurned || form == Form::kLines || form == Form::kFill;
  // Turned() needs two points to find a direction, and AddOnce() takes lines[0] without asking.
  if (needsLine && (lines.empty() || lines[0].size() < 2))
    throw std::invalid_argument(*found + " needs a line of two points or more");
}

}  // namespace Toolkit
