/*
 * Adds the card, its settings and both carousels to the engine's types; CarouselBase is abstract
 * and isn't listed.
 */
#include "engine/core/Type.h"
#include "framework/pictures/carousel/Carousel.h"
#include "framework/pictures/carousel/CarouselCard.h"
#include "framework/pictures/carousel/CarouselSettings.h"

using engine::Types;

namespace MirelUICarousel {

TYPES { Types::Add<CarouselCard, CarouselSettings, CarouselHorizontal, CarouselVertical>(); }

}  // namespace MirelUICarousel
