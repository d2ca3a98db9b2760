/*
 * Registers the carousel's card, its settings and its horizontal and vertical forms with the
 * engine's type list.
 */
#include "engine/core/Type.h"
#include "framework/mireluicarousel/Carousel.h"
#include "framework/mireluicarousel/CarouselCard.h"
#include "framework/mireluicarousel/CarouselSettings.h"

using engine::Types;

// Both directions are entered as types of their own.
TYPES {
  Types::Add<MirelUICarousel::CarouselCard>("MirelUICarousel.CarouselCard");
  Types::Add<MirelUICarousel::CarouselSettings>("MirelUICarousel.CarouselSettings");
  Types::Add<MirelUICarousel::CarouselHorizontal>("MirelUICarousel.CarouselHorizontal");
  Types::Add<MirelUICarousel::CarouselVertical>("MirelUICarousel.CarouselVertical");
}
