#pragma once
// One place of the table. An element that was found has its picture, sign, number and marks there.
#include "engine/render/Renderer.h"
#include "modules/Periodo/elements/BlobDescription.h"

namespace Periodo {

class EvolutionIcon;

// A row of small models, each a letter or a digit, drawn as one.
class GlyphRow : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  // Each is so far from the one before; what has no model leaves no gap.
  void Build(const std::string& glyphs, float step, const char* kind);
  float Scale = 0.75f, Spacing = 1;

 private:
  Ref<engine::SceneObject> Models;  // each named as it reads
  Color GlyphColor;
  bool rightAligned = false;  // it ends here, else it begins here
};
class VisualSymbol : public GlyphRow {
 public:
  void SetSymbolName(const std::string& symbol) { Build(symbol, Spacing, "letter"); }
};
class VisualAtomicNumber : public GlyphRow {
 public:
  void SetAtomicNumber(int number);  // from its last digit leftwards
};
class VisualAttribute : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { home_ = Owner().LocalPosition(); }
  void SetElementDescription(const BlobDescription& element);

 private:
  Ref<engine::SceneObject> Corrosive, Magnetic, Radioactive;  // in this order
  float Spacing = 2.5f;
  bool isDisplay = false;  // one above the other, else from right to left
  Vector3 home_;
};

class GridComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Which of the places above, below, left and right were found, too: there its corners aren't round.
  struct Neighbours {
    bool up = false, down = false, left = false, right = false;
  };
  void Setup(const Ref<BlobDescription>& element, bool hasBeenEvolved, const Neighbours& neighbours);
  void OnFrame() override;

  void OnClicked();
  void OnReleased();
  void Jump();
  // The child looks at another element: this one may follow from it.
  void OnGridComponentWasPicked(GridComponent& picked, bool showEvoIcon);

  const Ref<BlobDescription>& Element() const { return element_; }
  bool HasBeenEvolved() const { return hasBeenEvolved_; }
  const Ref<EvolutionIcon>& Icon() const { return evolutionIcon_; }

 private:
  engine::Routine Jumping();
  void SetCorners(const Neighbours& neighbours);
  void ShowMissing();
  const BlobEvo* RuleFrom(const BlobDescription& other) const;
  Ref<engine::SceneObject> Empty, Found, Picked, Evolvable, Picture;
  std::vector<Ref<engine::SpriteRenderer>> Corners;  // upper left, upper right, lower left, lower right
  Ref<engine::Sprite> HardCorner;
  Ref<engine::MeshRenderer> Sleeper;    // in its place while it is missing
  std::vector<engine::Color> Families;  // the colours of empty places
  Ref<VisualSymbol> Symbol;
  Ref<VisualAtomicNumber> Number;
  Ref<VisualAttribute> Attributes;
  float FadeInLerpSpeed = 10, FadeOutLerpSpeed = 1;

  Ref<BlobDescription> element_;
  Ref<EvolutionIcon> evolutionIcon_;
  bool hasBeenEvolved_ = false, isClicked_ = false;
  Color default_, shown_;
  float restHeight_ = 0;
};

// The sign of a station that flies to where it leads.
class EvolutionIcon : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void Activate(const Vector3& to, const Vector3& from, bool isNew);
  void DeActivate();
  void Clicked();
  BlobEvoCondition Condition = BlobEvoCondition::HEAT;
  bool isClickable = false;  // it opens its station

 private:
  engine::Routine Shake();
  void Show(float alpha);
  std::string sound = "evoIconBurner";
  Vector3 target_;
  bool isShown_ = false, isAtTarget_ = false, willFadeOut_ = false, clickableHasBeenClicked_ = false;
  float transparencyTimer_ = 0, clickableIndicationTimer_ = 0;
  double lastPlayedSoundTime_ = -1.5;
};

}  // namespace Periodo
