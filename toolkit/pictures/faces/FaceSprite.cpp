/*
 * Plays a piece of a face from one look to another by mixing two sets of numbers and painting the
 * result into one texture. Play picks the two ends and a list of shares, one for each frame; Run
 * turns elapsed time into frames, mixes by the share of the frame reached and draws. What is shown
 * last is where the next clip sets out from, so a clip can break into another without a jump.
 */
#include "toolkit/pictures/faces/FaceSprite.h"

#include <algorithm>
#include <stdexcept>

using namespace engine;

namespace Pictures {

// It overshoots, and settles.
static const std::vector<float> kShares = {0.35f, 0.8f, 1.1f, 1.05f, 0.98f, 1}, kBlinkShares = {0.5f, 1};
constexpr const char* kBack = "Reverse";

// Without an underscore the word goes to the end: "Blink" becomes "BlinkReverse".
std::string ReverseOf(const std::string& expression) {
  size_t end = expression.find('_');
  return expression.substr(0, end) + kBack + (end == std::string::npos ? "" : expression.substr(end));
}

FaceSprite::FaceSprite(Ref<FaceSheet> sheet, const std::string& name, int pixels) : sheet_(std::move(sheet)) {
  // Points into the sheet, which sheet_ keeps alive.
  piece_ = sheet_->Find(name);
  if (!piece_) throw std::invalid_argument("There is no " + name + " among the faces.");
  picture_ = MakeAsset<Texture>(pixels, pixels);
  picture_->SetName(name);
  from_ = to_ = shown_ = piece_->rest;
  Draw();
}

void FaceSprite::SetSide(float side) {
  if (side == side_) return;
  side_ = side;
  Draw();
}

void FaceSprite::Draw() { PaintFace(*piece_, shown_, side_, *picture_); }

// "HappyReverse_1" is cut to "HappyReverse" and then to "Happy", so the way back exists wherever
// the look does.
bool FaceSprite::HasClip(const std::string& expression) const {
  std::string look = expression.substr(0, expression.find('_'));
  if (look.ends_with(kBack)) look.resize(look.size() - std::string_view(kBack).size());
  return piece_->looks.contains(look);
}

bool FaceSprite::Play(const std::string& expression) {
  if (!HasClip(expression)) return false;
  std::string look = expression.substr(0, expression.find('_'));
  const std::vector<float>& shares = look.starts_with("Blink") ? kBlinkShares : kShares;
  frame_ = 0;
  time_ = 0;
  if (look.ends_with(kBack)) {
    // The same frames backwards, from the one that is shown.
    from_ = piece_->rest;
    to_ = shown_;
    // Leaves out the closing 1, which is the picture already shown, and ends on 0, which is rest.
    // A blink of 0.5, 1 goes back as 0.5, 0.
    shares_.assign(shares.rbegin() + 1, shares.rend());
    shares_.push_back(0);
  } else {
    from_ = shown_;
    to_ = piece_->looks.at(look);
    shares_ = shares;
  }
  return true;
}

void FaceSprite::Run(float seconds) {
  constexpr float kFrame = 1 / 30.f;
  if (!IsPlaying()) return;
  time_ += seconds;
  size_t before = frame_;
  // Whole frames are taken off and the remainder waits for the next call. After 0.07 seconds from
  // the start, two frames have passed, and the second share is drawn without the first.
  for (; time_ >= kFrame && IsPlaying(); time_ -= kFrame) ++frame_;
  if (frame_ == before) return;
  shown_ = Mix(from_, to_, shares_[frame_ - 1]);
  Draw();
}

}  // namespace Pictures
