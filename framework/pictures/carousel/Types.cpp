#include "engine/core/Type.h"
#include "framework/pictures/carousel/Carousel.h"
#include "framework/pictures/carousel/CarouselCard.h"
#include "framework/pictures/carousel/CarouselSettings.h"

using engine::Types;

TYPES {
  Types::Add<MirelUICarousel::CarouselCard>("MirelUICarousel.CarouselCard");
  Types::Add<MirelUICarousel::CarouselSettings>("MirelUICarousel.CarouselSettings");
  Types::Add<MirelUICarousel::CarouselHorizontal>("MirelUICarousel.CarouselHorizontal");
  Types::Add<MirelUICarousel::CarouselVertical>("MirelUICarousel.CarouselVertical");
}
