#pragma once

namespace engine {

// Names the clip players' classes for content, and lets them play.
void AddAnimationTypes();

}  // namespace engine
