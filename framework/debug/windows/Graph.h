#pragma once
// Plots values over time in a window that can be dragged. It shows the newest points, in strips across the
// screen:
//   auto graph = object.Add<Graph>();
//   graph->AddSeries("Speed", [this] { return m_Speed; });
#include <array>
#include <limits>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace MirelDebug {

class Graph : public engine::Component {
 public:
  enum class GraphStyle : int32_t { Line, Bar };
  using SampleCallback = engine::Delegate<float()>;
  static constexpr int DefaultMaxSamples = 500;

  struct AxisFormatParams {
    engine::Color32 LineColor{128, 128, 128, 255};
    std::string Name;
  };
  struct SeriesFormatParams {
    std::string Name;
    engine::Color32 PrimaryColor{0, 0, 0, 0};
    GraphStyle Style = GraphStyle::Line;
  };
  struct Series {
    SeriesFormatParams Format;
    std::vector<engine::Vector2> Data;  // seconds, value
    SampleCallback AutoSampleCallback;  // asked each frame
  };
  struct GraphFormatParams {
    std::string Title;
    AxisFormatParams XAxis, YAxis;
    bool UseManualYAxisRange = false;
    engine::Vector2 ManualYAxisRange;  // from, to
    engine::Color32 NextAutoColor();

   private:
    size_t m_NextAutoColorIndex = 0;
  };

  // Happens once; a graph that nobody names is called like its object.
  void Init(const std::string& title, const std::string& xAxisName, const std::string& yAxisName,
            int maxSamples = DefaultMaxSamples);
  void OnStart() override;
  void OnLateFrame() override;
  void OnGui() override;

  // Series are known by their place in the list. What names none does nothing.
  int AddSeries(const std::string& name, SampleCallback sampleCallback, const engine::Color& color,
                GraphStyle style = GraphStyle::Line);
  int AddSeries(const std::string& name, SampleCallback sampleCallback, GraphStyle style = GraphStyle::Line);
  int AddSeries(const std::string& name, GraphStyle style) {
    return AddSeries(name, SampleCallback(), style);
  }
  void RemoveSeries(int seriesIndex);
  int SeriesCount() const { return static_cast<int>(m_SeriesList.size()); }
  const Series* GetSeries(int seriesIndex) const;

  void AddPoint(int seriesIndex, engine::Vector2 point);
  void AddPoint(int seriesIndex, float yt);  // now
  void AddPoint(float yt) { AddPoint(0, yt); }

  void SetYAxisRange(float minY, float maxY);
  void SetAutoYAxisRange() { m_Format.UseManualYAxisRange = false; }

  SeriesFormatParams GetSeriesFormat(int seriesIndex) const;
  void SetSeriesFormat(int seriesIndex, const SeriesFormatParams& format);
  void SetSeriesName(int seriesIndex, const std::string& name);
  void SetSeriesStyle(int seriesIndex, GraphStyle style);
  void SetSeriesColor(int seriesIndex, const engine::Color& color);
  void SetSeriesSampleCallback(int seriesIndex, SampleCallback sampleCallback);

  const engine::Rect& GuiRect() const { return m_GuiRect; }

 private:
  // Where the points of one picture lie, in pixels from the bottom left.
  struct Plot {
    engine::Rect area;
    int pixelsPerDataPoint = 1, count = 0;
    float min = 0, max = 0;
    float HeightOf(float y) const;
  };
  Series* Find(int seriesIndex) { return const_cast<Series*>(GetSeries(seriesIndex)); }
  int BarSeriesCount() const;
  void Place();
  void DrawContent();
  engine::Rect FindPlotArea() const;
  Plot FindPlot() const;
  void CalcYRange(Plot& plot) const;
  void Render();
  void RenderLine(const Series& series, const Plot& plot);
  void RenderBars(const Series& series, const Plot& plot, float from, float to);

  static inline float s_NextWindowStartY = 0;
  static inline int s_FocusedWindowId = 0;
  GraphFormatParams m_Format;
  std::vector<Series> m_SeriesList;
  int m_MaxSamples = DefaultMaxSamples;
  bool m_IsInitialized = false;
  engine::Rect m_GuiRect;  // without a width until it has its place
  engine::Ref<engine::Mesh> m_Lines, m_Quads;
};

// For scenes that name it: it does nothing here.
class FramesPerSecond : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  engine::Color m_Color;
  std::vector<float> m_Data;
  int m_Interval = 0;
  std::string m_Label;
};

}  // namespace MirelDebug
