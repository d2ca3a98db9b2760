#pragma once
// One card of a carousel. What it stands for is up to the app: it derives its card from CarouselCardFor<its
// enumeration>.
#include "engine/core/Fields.h"
#include "engine/ui/RectTransform.h"

namespace MirelUICarousel {

// Beside a card: whether it may be shown here.
class ICarouselCardEligibility {
 public:
  virtual ~ICarouselCardEligibility() = default;
  virtual bool IsEligible() = 0;
};

class CarouselCard : public engine::Component {
 public:
  bool IsEligible() const;  // nobody beside it says no
  engine::RectTransform& CarouselCardRectTransform() const { return engine::RectTransform::OfOrAdd(Owner()); }
  virtual int Identity() const { return 0; }
};

template <class T>
class CarouselCardFor : public CarouselCard {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_CarouselCardContext", m_CarouselCardContext); }
  T CarouselCardContext() const { return m_CarouselCardContext; }
  int Identity() const override { return static_cast<int>(m_CarouselCardContext); }

 private:
  T m_CarouselCardContext{};
};

}  // namespace MirelUICarousel
