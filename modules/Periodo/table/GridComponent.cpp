/*
 * Builds and animates the places of a table of elements, each showing either a found element or a
 * sleeper for a missing one. Setup has to come first, as it fixes the element, the colors and the
 * resting height that later calls rely on. When a place is picked, each place looks for a rule
 * that leads from the current blob to its own element, and may send an EvolutionIcon flying over
 * from the picked one. Glyph rows and attribute marks are laid out by small helpers.
 */
#include "modules/Periodo/table/GridComponent.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/elements/ElementList.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/table/GridComponentsHandler.h"

using namespace engine;

namespace Periodo {

// --- Glyphs

void GlyphRow::Fields(FieldVisitor& f) {
  f("Models", Models), f("Scale", Scale), f("Spacing", Spacing), f("Color", GlyphColor),
      f("rightAligned", rightAligned);
}
void GlyphRow::Build(const std::string& glyphs, float step, const char* kind) {
  std::vector<Mesh::Part> parts;
  for (char glyph : glyphs) {
    // Models has one child per character, named by it. A character without a model is logged and
    // leaves no gap, since only found parts are spaced.
    Ref<SceneObject> model = Models->FindChild(std::string(1, glyph));
    if (model)
      parts.push_back({model->Get<MeshRenderer>()->SharedMesh(), {}});
    else
      Log::Info(std::string("No physical representation available for ") + kind + ": " + glyph);
  }
  // Starts far enough back that the row ends at the origin: three glyphs with step 2 stand at -6,
  // -4 and -2.
  float x = rightAligned ? -step * static_cast<float>(parts.size()) : 0;
  for (Mesh::Part& part : parts) {
    part.place = Matrix4::Compose({x, 0, 0}, {}, {Scale, Scale, Scale});
    x += step;
  }
  Ref<MeshRenderer> row = Get<MeshRenderer>();
  row->SetSharedMesh(Mesh::Combine(parts));
  // The present block is fetched and changed, so its other properties survive and the material
  // itself isn't touched.
  PropertyBlock look = row->GetPropertyBlock();
  look.SetColor("_Color", GlyphColor);
  row->SetPropertyBlock(look);
}

void VisualAtomicNumber::SetAtomicNumber(int number) {
  std::string digits = number > 0 ? std::to_string(number) : "";
  // Reversed and laid out with a negative step, so the last digit comes first: for 42 the 2 stands
  // at the start and the 4 one spacing to its left. Zero or less gives an empty row.
  std::reverse(digits.begin(), digits.end());
  Build(digits, -Spacing, "digit");
}

void VisualAttribute::Fields(FieldVisitor& f) {
  f("Corrosive", Corrosive), f("Magnetic", Magnetic), f("Radioactive", Radioactive);
  f("Spacing", Spacing), f("isDisplay", isDisplay);
}
void VisualAttribute::SetElementDescription(const BlobDescription& element) {
  const Vector3 step = isDisplay ? Vector3(0, Spacing, 0) : Vector3(-Spacing, 0, 0);
  int count = 0;
  auto show = [&](const Ref<SceneObject>& mark, bool has) {
    mark->SetActive(has);
    // Only marks that are shown use up a place, so corrosive and radioactive stand side by side
    // when magnetic is missing.
    if (has) mark->SetLocalPosition(step * static_cast<float>(count++));
  };
  show(Corrosive, element.isCorrosive);
  show(Magnetic, element.Magnetic);
  show(Radioactive, element.IsRadioactive);
  const bool isHigh = isDisplay && count >= 2;
  // Two or more stacked marks move down by half a spacing. Counting from home_ keeps repeated
  // calls from adding up.
  Owner().SetLocalPosition(home_ - Vector3(0, isHigh ? Spacing / 2 : 0, 0));
}

// --- Places

void GridComponent::Fields(FieldVisitor& f) {
  f("Empty", Empty), f("Found", Found), f("Picked", Picked), f("Evolvable", Evolvable), f("Picture", Picture);
  f("Corners", Corners), f("HardCorner", HardCorner), f("Symbol", Symbol), f("Number", Number);
  f("Attributes", Attributes), f("Sleeper", Sleeper), f("Families", Families),
      f("FadeInLerpSpeed", FadeInLerpSpeed), f("FadeOutLerpSpeed", FadeOutLerpSpeed);
}

void GridComponent::Setup(const Ref<BlobDescription>& element, bool hasBeenEvolved,
                          const Neighbours& neighbours) {
  element_ = element;
  hasBeenEvolved_ = hasBeenEvolved;
  Owner().SetName("GridComponent" + std::to_string(element->AtomicNumber));
  Empty->SetActive(!hasBeenEvolved);
  Found->SetActive(hasBeenEvolved);
  Picked->SetActive(false);
  Evolvable->SetActive(false);
  // Kept because Jumping may later start while the picture is in the air.
  restHeight_ = Picture->LocalPosition().y;
  // A missing element leaves before its colors are set; OnFrame checks hasBeenEvolved_ for the
  // same reason.
  if (!hasBeenEvolved) return ShowMissing();
  default_ = shown_ = Lerp(ToneOf(element->BlobColor, Tone::Light), Color::White(), 0.35f);
  // Needs shown_ from the line above, which it paints the corners with.
  SetCorners(neighbours);
  Picture->Get<MeshRenderer>()->SetSharedMesh(GridComponentsHandler::PictureOf(element->AtomicNumber));
  Picture->Get<MeshRenderer>()->SetSharedMaterial(
      GridComponentsHandler::Instance()->AtlasOf(element->AtomicNumber));
  Symbol->SetSymbolName(element->Name());
  Number->SetAtomicNumber(element->AtomicNumber);
  Attributes->SetElementDescription(*element);
}

static size_t FamilyOf(const BlobDescription& element) {
  const int column = RoundToInt(element.Cell.x), row = RoundToInt(element.Cell.y);
  if (row > 8) return static_cast<size_t>(row);
  // Columns 1 and 2 give 0 and 1, columns 3 to 12 share 2, and 13 to 18 give 3 to 8, so rows from
  // 9 on can use their own number. A column of 0 would wrap to a huge index, which ShowMissing
  // skips.
  return static_cast<size_t>(column < 3 ? column - 1 : std::max(2, column - 10));
}

void GridComponent::ShowMissing() {
  const int number = element_->AtomicNumber;
  Sleeper->SetSharedMesh(GridComponentsHandler::PictureOf(number));
  Sleeper->SetSharedMaterial(GridComponentsHandler::Instance()->SleeperOf(number));
  const size_t family = FamilyOf(*element_);
  if (family < Families.size()) Empty->Get<SpriteRenderer>()->SetColor(Families[family]);
}

void GridComponent::SetCorners(const Neighbours& near) {
  // In the order up left, up right, down left, down right, which Corners has to follow. One
  // neighbour on either side is enough to make a corner hard.
  const bool hard[] = {near.up || near.left, near.up || near.right, near.down || near.left,
                       near.down || near.right};
  for (size_t i = 0; i < Corners.size() && i < 4; ++i) {
    if (hard[i]) Corners[i]->SetSprite(HardCorner);
    Corners[i]->SetColor(shown_);
  }
}

void GridComponent::OnClicked() { isClicked_ = true; }
void GridComponent::OnReleased() { isClicked_ = false; }

void GridComponent::OnFrame() {
  const Color wanted = isClicked_ ? Color::White() : default_;
  if (!hasBeenEvolved_ || shown_ == wanted) return;
  shown_ = Lerp(shown_, wanted, Time::DeltaTime() * (isClicked_ ? FadeInLerpSpeed : FadeOutLerpSpeed));
  // Lerp by itself would only creep closer; the snap makes the colors equal, so the early return
  // above can end the fade.
  if (std::abs(shown_.r - wanted.r) + std::abs(shown_.g - wanted.g) + std::abs(shown_.b - wanted.b) < 0.004f)
    shown_ = wanted;
  for (const Ref<SpriteRenderer>& corner : Corners) corner->SetColor(shown_);
}

void GridComponent::Jump() {
  // Two jumps at once would both write the picture's position.
  StopRoutine("Jump");
  StartRoutine(Jumping(), "Jump");
}
Routine GridComponent::Jumping() {
  const Vector3 rest{Picture->LocalPosition().x, restHeight_, Picture->LocalPosition().z};
  // A jump that was cut short first sinks back to rest, at 5 units a second, so the new one
  // doesn't begin with a jerk.
  while (Picture->LocalPosition().y > restHeight_ + 0.01f) {
    Picture->SetLocalPosition(MoveTowards(Picture->LocalPosition(), rest, 5 * Time::DeltaTime()));
    co_await NextFrame();
  }
  for (float t = 0; t < 1;) {
    t += Time::DeltaTime();
    // Hops that get lower over one second: the sine crosses zero about every 0.31 seconds, giving
    // three whole hops and the start of a fourth. The max matters in the last pass, where t may
    // exceed 1.
    Picture->SetLocalPosition(rest + Vector3(0, 0.7f * std::abs(std::sin(10 * t)) * std::max(0.0f, 1 - t)));
    co_await NextFrame();
  }
  Picture->SetLocalPosition(rest);
}

const BlobEvo* GridComponent::RuleFrom(const BlobDescription& other) const {
  auto found = std::find_if(other.evos.begin(), other.evos.end(),
                            [&](const BlobEvo& evo) { return evo.TargetDescription == element_->Name(); });
  // Points into the other element's own list, so it is valid only as long as that list is
  // unchanged.
  return found == other.evos.end() ? nullptr : &*found;
}

void GridComponent::OnGridComponentWasPicked(GridComponent& picked, bool showEvoIcon) {
  const BlobEvo* rule = RuleFrom(*BlobController::Instance()->MainDescription);
  Ref<EvolutionIcon> icon;
  if (rule) {
    const Ref<GridComponentsHandler>& table = GridComponentsHandler::Instance();
    // A secret rule shows its real condition only once its target has been evolved.
    icon = rule->Secret && !hasBeenEvolved_ ? table->GetSecretIcon() : table->IconOf(rule->Condition);
  }
  const bool isPicked = this == &picked;
  Picked->SetActive(isPicked);
  Evolvable->SetActive(!isPicked && !hasBeenEvolved_ && icon);
  if (!showEvoIcon) return;
  evolutionIcon_ = icon;
  // Flies from the picked place to this one. For an element already found the last argument is
  // false, and the icon fades after arriving.
  if (icon && !isPicked) icon->Activate(Owner().Position(), picked.Owner().Position(), !hasBeenEvolved_);
}

// --- Signs that fly

void EvolutionIcon::Fields(FieldVisitor& f) { f("BlobEvoCondition", Condition), f("sound", sound); }
void EvolutionIcon::OnCreate() { Show(0); }

void EvolutionIcon::Show(float alpha) {
  // Tinted during the second half of each second, as the timer repeats from 0 to 1.
  const bool blinks = isClickable && clickableIndicationTimer_ >= 0.5f;
  for (const Ref<SpriteRenderer>& part : GetAllBelow<SpriteRenderer>()) {
    part->SetEnabled(alpha > 0);
    part->SetColor({1, blinks ? 0.86f : 1, blinks ? 0.86f : 1, alpha});
  }
}

void EvolutionIcon::Activate(const Vector3& to, const Vector3& from, bool isNew) {
  // A second call for the same target must not send a shown icon back to its start.
  if (isShown_ && target_ == to) return;
  target_ = to;
  Owner().SetPosition({from.x, from.y, -3});
  isShown_ = true;
  isAtTarget_ = false;
  willFadeOut_ = !isNew;
  transparencyTimer_ = clickableIndicationTimer_ = 0;
}
void EvolutionIcon::DeActivate() {
  isShown_ = false;
  Show(0);
}

void EvolutionIcon::OnFrame() {
  static constexpr float kFadeOutAfter = 1.2f, kFadeOutSpeed = 2;
  if (!isShown_) return;
  const float seconds = Time::DeltaTime();
  const Vector3 at = Owner().Position(), to{target_.x, target_.y, at.z};
  if (!isAtTarget_) Owner().SetPosition(MoveTowards(at, to, 40 * seconds));
  if (isClickable && !willFadeOut_)
    clickableIndicationTimer_ = Repeat(clickableIndicationTimer_ + seconds, 1);
  if (isAtTarget_ && willFadeOut_) {
    transparencyTimer_ -= seconds * kFadeOutSpeed;
  } else {
    transparencyTimer_ += 5 * seconds;
    if (Distance(Owner().Position().XY(), to.XY()) < 0.01f) {
      isAtTarget_ = true;
      // Gives 3.4, which falls by 2 a second: clamped, the icon stays opaque for 1.2 seconds and
      // then fades within half a second. One that doesn't fade is set to this again each frame
      // while it rests at its target.
      transparencyTimer_ = kFadeOutAfter * kFadeOutSpeed + 1;
    }
  }
  Show(Clamp01(transparencyTimer_));
}

void EvolutionIcon::Clicked() {
  // Ends a shake still under way, so that quick clicks don't stack several.
  StopAllRoutines();
  if (isClickable) {
    // The exchange returns the former value, so only the first click makes a sound.
    if (!std::exchange(clickableHasBeenClicked_, true)) AudioManager::Play("selectTool");
    return;
  }
  StartRoutine(Shake());
  const double now = Time::Now();
  if (now - lastPlayedSoundTime_ <= 1.5) return;
  AudioManager::Play(sound);
  lastPlayedSoundTime_ = now;
}
Routine EvolutionIcon::Shake() {
  for (float t = 0; t < 1;) {
    t += Time::DeltaTime();
    // Not during the flight, whose movement it would override. The swing is counted from target_
    // and dies out at t = 1, so the icon ends exactly in place.
    if (isAtTarget_)
      Owner().SetPosition(
          {target_.x, target_.y + 0.5f * std::sin(20 * t) * (1 - Clamp01(t)), Owner().Position().z});
    co_await NextFrame();
  }
}

}  // namespace Periodo
