/*
 * Sets the smoothing of edges to suit the device when the intro starts, and shows an object only
 * on the way home.
 */
#include "modules/Facelet/Toy.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Facelet {

int IntroScene::SamplesFor(int megabytes, const std::string& model, int width, int height, int before) {
  const bool isSlow = model.find("KFTT") != std::string::npos || (width <= 1000 && height <= 1000);
  // 768 megabytes at 1920 by 1080 give 2 samples; at 960 by 640 the setting stays as it was.
  return !isSlow && megabytes > 700 ? 2 : before;
}

void IntroScene::OnCreate() {
  const SystemFacts& facts = Device::Facts();
  Log::Info("\nSystem Memory: " + std::to_string(facts.memoryMegabytes) +
            "\nGraphics Memory: " + std::to_string(facts.graphicsMegabytes));
  // A reference, so the assignment below changes the quality setting itself.
  int& samples = Quality::Current().antiAliasing;
  samples = SamplesFor(facts.memoryMegabytes + facts.graphicsMegabytes, facts.model, Screen::Width(),
                       Screen::Height(), samples);
}

void IntroSceneActivator::OnCreate() {
  if (IntroSceneController) IntroSceneController->SetActive(Toolkit::Visit::IsGoingHome());
}

}  // namespace Facelet
