// What a graph keeps of its points, and where it draws them.
#include "engine/gui/Gui.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "framework/debug/windows/Graph.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using MirelDebug::Graph;

namespace {

class GraphTest : public WorldTest {
 protected:
  static void SetUpTestSuite() {
    ASSERT_TRUE(Display::Open({.width = 400, .height = 200, .headless = true}));
    StartRendering();
  }
  static void TearDownTestSuite() { Display::Close(); }
  void SetUp() override {
    WorldTest::SetUp();
    StartGui();
    graph = SceneObject::Create("Speed")->Add<Graph>();
  }
  Ref<Graph> graph;
};

TEST_F(GraphTest, ASeriesKeepsItsNewestPoints) {
  graph->Init("Speed", "s", "m/s", 3);
  EXPECT_EQ(graph->AddSeries("a", Graph::GraphStyle::Line), 0);
  for (int i = 1; i <= 6; ++i) graph->AddPoint(static_cast<float>(i));
  graph->AddPoint(1, 7);  // there is no such series
  std::vector<float> kept;
  for (Vector2 point : graph->GetSeries(0)->Data) kept.push_back(point.y);
  EXPECT_EQ(kept, std::vector<float>({3, 4, 5, 6}));
  float next = 10;
  graph->SetSeriesSampleCallback(0, [&next] { return next++; });
  Frames(2);
  EXPECT_EQ(graph->GetSeries(0)->Data.back().y, 11);
  graph->RemoveSeries(5);
  graph->RemoveSeries(0);
  EXPECT_EQ(graph->SeriesCount(), 0);
  EXPECT_EQ(graph->GetSeriesFormat(0).Name, "");
}

// The plot is 384 pixels wide and 74 high, its bottom 8 above that of the window; a point has 12 pixels.
TEST_F(GraphTest, BarsStandAtTheRightOnZero) {
  graph->AddSeries("a", Graph::SampleCallback(), Color(1, 0, 0), Graph::GraphStyle::Bar);
  graph->AddPoint(1);
  graph->AddPoint(2);
  Frames(2);
  Ref<Texture> picture = Graphics::CaptureScreen();
  const int bottom = 100 - static_cast<int>(graph->GuiRect().y);  // windows open one below the other
  auto isRed = [&](int x, int y) {
    Color32 color = picture->Pixel(x, bottom + y);
    return color.r > 200 && color.g < 50;
  };
  EXPECT_TRUE(isRed(374, 20));
  EXPECT_FALSE(isRed(374, 60)) << "half as high as the next";
  EXPECT_TRUE(isRed(386, 60));
  EXPECT_FALSE(isRed(380, 20)) << "there is room between them";
}

}  // namespace
