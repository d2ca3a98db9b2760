/*
 * Collects points for each series and draws the newest of them as lines or bars in a window of its
 * own. Points come from AddPoint, or from OnLateFrame, which asks the callbacks. On a repaint,
 * OnGui leads through DrawContent to Render, which first works out a Plot (area, strip width,
 * value range) and then fills two meshes from it in screen pixels. The next free place and the
 * focused window are static, so all graphs share them.
 */
#include "framework/debug/windows/Graph.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "engine/render/Graphics.h"

using namespace engine;

namespace MirelDebug {

// --- What it shows

Color32 Graph::GraphFormatParams::NextAutoColor() {
  static constexpr Color32 colors[] = {{255, 0, 0, 192},   {0, 0, 255, 192},     {255, 255, 0, 192},
                                       {0, 255, 0, 192},   {255, 0, 255, 192},   {0, 255, 255, 192},
                                       {255, 128, 0, 192}, {0, 128, 255, 192},   {255, 255, 128, 192},
                                       {128, 255, 0, 192}, {255, 128, 255, 192}, {128, 255, 255, 192}};
  // Hands out the current index and steps on. There are twelve colours, so the thirteenth call
  // gives the first one again.
  size_t index = std::exchange(m_NextAutoColorIndex, (m_NextAutoColorIndex + 1) % std::size(colors));
  return colors[index];
}

void Graph::Init(const std::string& title, const std::string& xAxisName, const std::string& yAxisName,
                 int maxSamples) {
  // The first call wins: if a graph was named before OnStart, the default names given there are
  // ignored.
  if (std::exchange(m_IsInitialized, true)) return;
  m_Format.Title = title;
  m_Format.XAxis.Name = xAxisName;
  m_Format.YAxis.Name = yAxisName;
  m_MaxSamples = maxSamples;
}

void Graph::OnStart() {
  StartGui();
  Init(OwnerName(), "X", OwnerName());
}

int Graph::AddSeries(const std::string& name, SampleCallback sampleCallback, const Color& color,
                     GraphStyle style) {
  m_SeriesList.push_back({{name, color, style}, {}, std::move(sampleCallback)});
  // The index is a position in the list, so it holds only until an earlier series is removed.
  return SeriesCount() - 1;
}
int Graph::AddSeries(const std::string& name, SampleCallback sampleCallback, GraphStyle style) {
  return AddSeries(name, std::move(sampleCallback), m_Format.NextAutoColor(), style);
}

const Graph::Series* Graph::GetSeries(int seriesIndex) const {
  bool exists = seriesIndex >= 0 && seriesIndex < SeriesCount();
  return exists ? &m_SeriesList[static_cast<size_t>(seriesIndex)] : nullptr;
}
void Graph::RemoveSeries(int seriesIndex) {
  // Later series move down: after 0 is removed, the former 1 answers to 0.
  if (GetSeries(seriesIndex)) m_SeriesList.erase(m_SeriesList.begin() + seriesIndex);
}

void Graph::AddPoint(int seriesIndex, Vector2 point) {
  Series* series = Find(seriesIndex);
  if (!series) return;
  const size_t most = static_cast<size_t>(std::max(0, m_MaxSamples));
  // Trimming comes before the new point, so a series holds up to one more than the limit: with
  // 500, 501 points are cut to 500 and the new one makes 501 again. A limit of 0 or less keeps
  // everything.
  if (most > 0 && series->Data.size() > most)
    series->Data.erase(series->Data.begin(), series->Data.end() - static_cast<ptrdiff_t>(most));
  series->Data.push_back(point);
}
void Graph::AddPoint(int seriesIndex, float yt) {
  AddPoint(seriesIndex, {static_cast<float>(Time::Now()), yt});
}

void Graph::OnLateFrame() {
  // The callback is copied and AddPoint looks the series up again, so a callback may change the
  // list while it runs.
  for (int i = 0; i < SeriesCount(); ++i)
    if (SampleCallback sample = GetSeries(i)->AutoSampleCallback) AddPoint(i, sample());
}

void Graph::SetYAxisRange(float minY, float maxY) {
  m_Format.UseManualYAxisRange = true;
  m_Format.ManualYAxisRange = {minY, maxY};
}

Graph::SeriesFormatParams Graph::GetSeriesFormat(int seriesIndex) const {
  const Series* series = GetSeries(seriesIndex);
  return series ? series->Format : SeriesFormatParams();
}
void Graph::SetSeriesFormat(int seriesIndex, const SeriesFormatParams& format) {
  if (Series* series = Find(seriesIndex)) series->Format = format;
}
void Graph::SetSeriesName(int seriesIndex, const std::string& name) {
  if (Series* series = Find(seriesIndex)) series->Format.Name = name;
}
void Graph::SetSeriesStyle(int seriesIndex, GraphStyle style) {
  if (Series* series = Find(seriesIndex)) series->Format.Style = style;
}
void Graph::SetSeriesColor(int seriesIndex, const Color& color) {
  if (Series* series = Find(seriesIndex)) series->Format.PrimaryColor = color;
}
void Graph::SetSeriesSampleCallback(int seriesIndex, SampleCallback sampleCallback) {
  if (Series* series = Find(seriesIndex)) series->AutoSampleCallback = std::move(sampleCallback);
}

// --- The window

// Each opens below the last one; after the lowest they begin again at the top.
void Graph::Place() {
  constexpr float kHeight = 100;
  m_GuiRect = {0, s_NextWindowStartY, static_cast<float>(Screen::Width()), kHeight};
  // The remainder is kept when it wraps: on a screen 1080 high, the window after the one at 1000
  // starts at 20.
  s_NextWindowStartY = Repeat(s_NextWindowStartY + kHeight, static_cast<float>(Screen::Height()));
}

static const GuiStyle& WindowStyle() {
  // Made at the first call from the skin of that moment, then kept for good. FindPlotArea reads
  // the same padding, so the plot follows a change to it.
  static const GuiStyle& style = *[] {
    auto made = new GuiStyle(Gui::Skin().window);
    made->normal.background = MakeAsset<Texture>(1, 1, Color32(128, 128, 128, 64));
    made->hover.background = MakeAsset<Texture>(1, 1, Color32(128, 128, 128, 128));
    made->active.background = made->focused.background = made->hover.background;
    made->border = {};
    made->padding = {8, 8, 18, 8};
    return made;
  }();
  return style;
}

void Graph::OnGui() {
  // No width means that the window has not been placed yet.
  if (m_GuiRect.width == 0) Place();
  Gui::SetDepth(s_FocusedWindowId == InstanceId() ? 1 : 0);
  m_GuiRect =
      Gui::Window(InstanceId(), m_GuiRect, m_Format.Title, {this, &Graph::DrawContent}, &WindowStyle());
}

void Graph::DrawContent() {
  // If the event turns to used during DragWindow, this window has just taken the mouse, so it
  // becomes the focused one. An event that was used before says nothing about this window.
  const bool wasUsed = Gui::Event() == GuiEvent::kUsed;
  Gui::DragWindow();
  if (!wasUsed && Gui::Event() == GuiEvent::kUsed) s_FocusedWindowId = InstanceId();
  // The window is run for other events too; only a repaint may draw.
  if (Gui::Event() == GuiEvent::kRepaint) Render();
}

// --- The picture

Rect Graph::FindPlotArea() const {
  const GuiEdges& edges = WindowStyle().padding;
  // The GUI counts y downwards, the plot upwards, so the lower left corner is turned over: 92
  // pixels from the top of a screen 1080 high become 988 from the bottom.
  Vector2 corner = Gui::ToScreen({edges.left, m_GuiRect.height - edges.bottom});
  Vector2 size =
      Vector2(m_GuiRect.width - edges.Horizontal(), m_GuiRect.height - edges.Vertical()) * Gui::Scale();
  return {corner.x, static_cast<float>(Screen::Height()) - corner.y, size.x, size.y};
}

int Graph::BarSeriesCount() const {
  return static_cast<int>(std::count_if(m_SeriesList.begin(), m_SeriesList.end(), [](const Series& series) {
    return series.Format.Style == GraphStyle::Bar;
  }));
}

float Graph::Plot::HeightOf(float y) const {
  // Values outside the range stick to the edge of the area. With a range from -10 to 30 and a
  // height of 80, zero lies 20 above the bottom. An empty range gives the bottom and avoids a
  // division by zero.
  return area.y + (min == max ? 0 : area.height * Clamp01((y - min) / (max - min)));
}

Graph::Plot Graph::FindPlot() const {
  Plot plot{FindPlotArea()};
  int width = FloorToInt(plot.area.width);
  // Each bar series needs 6 pixels, plus 6 for the gap; this also keeps the divisor below above
  // zero. At a width of 984, 500 samples and two bar series, it is the larger of 1 and 18, so 54
  // points fit.
  plot.pixelsPerDataPoint = std::max(m_MaxSamples > 0 ? width / m_MaxSamples : 0, 6 * (BarSeriesCount() + 1));
  plot.count = width / plot.pixelsPerDataPoint;
  // Needs the count, since only points that fit take part in the range.
  CalcYRange(plot);
  return plot;
}

// Zero is always in it.
void Graph::CalcYRange(Plot& plot) const {
  // The limits start the wrong way round, so that the first point sets both.
  plot.min = std::numeric_limits<float>::max();
  plot.max = -plot.min;
  // Starts at the oldest point that fits. The inner minimum keeps the unsigned subtraction from
  // going below zero when there are fewer points than room.
  for (const Series& series : m_SeriesList)
    for (size_t i = series.Data.size() - std::min(series.Data.size(), static_cast<size_t>(plot.count));
         i < series.Data.size(); ++i) {
      plot.min = std::min(plot.min, series.Data[i].y);
      plot.max = std::max(plot.max, series.Data[i].y);
    }
  if (m_Format.UseManualYAxisRange) {
    plot.min = m_Format.ManualYAxisRange.x;
    plot.max = m_Format.ManualYAxisRange.y;
  }
  // Applies to a manual range as well: 5 to 20 becomes 0 to 20, and -9 to -2 becomes -9 to 0.
  if (plot.min > 0)
    plot.min = 0;
  else if (plot.max < 0)
    plot.max = 0;
}

namespace {

void AddCorner(Mesh& mesh, float x, float y, Color32 color) {
  // The index is taken before the position is added, so it names the new corner. Line meshes keep
  // their indices in this list too.
  mesh.triangles[0].push_back(static_cast<uint32_t>(mesh.positions.size()));
  mesh.positions.push_back({x, y, 0});
  mesh.colors.push_back(color);
}
void AddLine(Mesh& mesh, Vector2 from, Vector2 to, Color32 color) {
  AddCorner(mesh, from.x, from.y, color);
  AddCorner(mesh, to.x, to.y, color);
}
// Seen from both sides, whichever of the heights is larger.
void AddQuad(Mesh& mesh, Vector2 a, Vector2 b, Color32 color) {
  for (const auto& [x, y] : {Vector2(a.x, a.y), {b.x, b.y}, {b.x, a.y}, {a.x, a.y}, {a.x, b.y}, {b.x, b.y}})
    AddCorner(mesh, x, y, color);
}

const Ref<Material>& LineMaterial() {
  static const auto& material = *new Ref<Material>(MakeAsset<Material>("Hidden/Internal-Colored"));
  return material;
}

void DrawInPixels(const Ref<Mesh>& mesh) {
  mesh->Changed();
  if (mesh->VertexCount() > 0) Graphics::DrawNowInPixels(mesh, LineMaterial());
}

}  // namespace

void Graph::RenderLine(const Series& series, const Plot& plot) {
  const int count = static_cast<int>(series.Data.size());
  const float step = static_cast<float>(plot.pixelsPerDataPoint);
  // Each segment joins a point to the one before it, so the first end point is 1 at the earliest.
  int first = std::max(count - plot.count, 1);
  // Aligned to the right: with 200 points and room for 54, the segments to points 146 to 199 fill
  // 54 steps and the last ends at the right edge.
  float x = std::floor(plot.area.XMax()) - step * static_cast<float>(std::min(plot.count, count));
  for (int i = first; i < count; ++i, x += step)
    AddLine(*m_Lines, {x, plot.HeightOf(series.Data[static_cast<size_t>(i) - 1].y)},
            {x + step, plot.HeightOf(series.Data[static_cast<size_t>(i)].y)}, series.Format.PrimaryColor);
}

// The range from and to is the bar's share of each strip. Bars grow from the zero line, so
// negative values hang below it.
void Graph::RenderBars(const Series& series, const Plot& plot, float from, float to) {
  const int count = static_cast<int>(series.Data.size());
  const float step = static_cast<float>(plot.pixelsPerDataPoint);
  float x = std::floor(plot.area.XMax()) - step * static_cast<float>(std::min(plot.count, count));
  for (int i = std::max(count - plot.count, 0); i < count; ++i, x += step)
    AddQuad(*m_Quads, {x + from, plot.HeightOf(0)},
            {x + to, plot.HeightOf(series.Data[static_cast<size_t>(i)].y)}, series.Format.PrimaryColor);
}

void Graph::Render() {
  // The meshes are made for the first picture and refilled for later ones.
  if (!m_Lines) {
    m_Lines = MakeAsset<Mesh>();
    m_Lines->topology = Mesh::Topology::kLines;
    m_Quads = MakeAsset<Mesh>();
  }
  m_Lines->Clear();
  m_Quads->Clear();
  const Plot plot = FindPlot();
  const Rect& area = plot.area;
  float zero = plot.HeightOf(0);
  AddLine(*m_Lines, {area.x, zero}, {area.XMax(), zero}, m_Format.XAxis.LineColor);
  AddLine(*m_Lines, {area.x, area.y}, {area.x, area.YMax()}, m_Format.YAxis.LineColor);
  // One slot more than there are bars leaves half a slot free on either side. With two bar series
  // in 18 pixels a slot is 6: the first bar covers 3 to 9, the second 9 to 15.
  float slot = static_cast<float>(plot.pixelsPerDataPoint / (BarSeriesCount() + 1)), bars = 0;
  for (const Series& series : m_SeriesList) {
    if (series.Format.Style == GraphStyle::Line) {
      RenderLine(series, plot);
    } else if (series.Format.Style == GraphStyle::Bar) {
      RenderBars(series, plot, (bars + 0.5f) * slot, (bars + 1.5f) * slot);
      ++bars;
    }
  }
  // What the GUI has queued, such as the window's background, must be drawn first or it would
  // cover the plot. Bars come before lines, so that lines and axes stay visible.
  Gui::DrawPending();
  DrawInPixels(m_Quads);
  DrawInPixels(m_Lines);
}

void FramesPerSecond::Fields(FieldVisitor& f) {
  f("m_Color", m_Color), f("m_Data", m_Data), f("m_Interval", m_Interval), f("m_Label", m_Label);
}

}  // namespace MirelDebug
