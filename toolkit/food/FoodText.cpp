/*
 * Understands the lines of a food's text. A line begins with its kind and, unless it is an end,
 * its colour; then come words in free order, which the form, the copies or the line itself take,
 * and an unknown one throws. Forms() then gives one form for each copy, prepared for measuring.
 */
#include "toolkit/food/FoodText.h"

using namespace engine;

namespace Toolkit {

static std::vector<Form> CopiesOf(Form form, const Copies& copies) {
  // Turned() needs the quaternion that Prepare() makes.
  form.Prepare();
  std::vector<Form> all;
  for (int i = 0; i < copies.count; ++i) {
    Form copy = i ? form.Turned(copies.Turn(i)) : form;
    copy.at += copies.Offset(i);
    // A tube lies where `along` says and the other kinds where `at` says, so both are moved.
    for (Vector3& place : copy.along) place += copies.Offset(i);
    // The bounds and the smoothed line still belong to the place before the offset.
    copy.Prepare();
    all.push_back(copy);
  }
  return all;
}

static std::invalid_argument Unknown(const std::string& word) {
  return std::invalid_argument("a part of a food can't be \"" + word + "\"");
}

void FoodPart::ReadText(std::string_view written) {
  *this = {};
  text = written;
  Words words(written);
  // "end 0,2,0 0.3" becomes a side of 0,1,0 and a reach of 0.3. An end has no form to prepare, so
  // it returns early.
  if (written.starts_with("end ")) {
    words.Next();
    use = Use::kEnd;
    side = words.Triple().Normalized();
    reach = words.Number();
    return;
  }
  if (written.starts_with("sheet ")) {
    words.Next();
    use = Use::kSheet;
    form.kind = Form::Kind::kBox;
  } else {
    form.kind = Form::ReadKind(words);
  }
  color = words.Color();
  while (words.More()) {
    const std::string& word = words.Next();
    if (form.Read(word, words) || copies.Read(word, words)) continue;
    if (word == "cooked")
      cooked = words.Color();
    else if (word == "paint")
      use = Use::kPaint;
    else if (word == "apart")
      use = Use::kLoose;
    else if (word == "scatter")
      scattered = words.Whole();
    else
      throw Unknown(word);
  }
  // Asked after the last word, since "apart" and "scatter" may stand in either order.
  if (use == Use::kLoose && form.kind != Form::Kind::kBall)
    throw std::invalid_argument("only a ball can lie apart on a food");
  if (use != Use::kLoose && scattered) throw std::invalid_argument("only what lies apart can be scattered");
  form.Prepare();
}

std::vector<Form> FoodPart::Forms() const { return CopiesOf(form, copies); }

void FoodLayer::ReadText(std::string_view written) {
  *this = {};
  text = written;
  Words words(written);
  isShell = written.starts_with("shell ");
  if (isShell)
    words.Next();
  else
    form.kind = Form::ReadKind(words);
  color = inner = words.Color();
  // Grain and wedges read their values in the order of their members: "wedges 8 0.02 10" is a
  // count of 8, a gap of 0.02 and a first angle of 10.
  while (words.More()) {
    const std::string& word = words.Next();
    if (word == "to")
      inner = words.Color();
    else if (word == "deep")
      deep = words.Number();
    else if (word == "steps")
      steps = words.Whole();
    else if (word == "cooked")
      cooked = words.Color();
    else if (word == "within")
      within = true;
    else if (word == "hollow")
      hollow = true;
    else if (word == "grain")
      grain = {words.Color(), words.Number(), words.Number()};
    else if (word == "wedges")
      wedges = {words.Whole(), words.Number(), words.Number()};
    else if (isShell || (!form.Read(word, words) && !copies.Read(word, words)))
      throw Unknown(word);
  }
  // A shell has no form of its own, which is also why words for a form are refused above.
  if (!isShell) form.Prepare();
}

std::vector<Form> FoodLayer::Forms() const { return CopiesOf(form, copies); }

void FoodText::Fields(FieldVisitor& f) {
  f("parts", parts);
  f("inside", inside);
  f("cell", cell);
  f("error", error);
  f("longest", longest);
  f("crust", crust);
  f("window", window);
  f("boiled", boiled);
}

}  // namespace Toolkit
