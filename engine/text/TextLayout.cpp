/*
 * Answers where carets and selections of a finished layout are, turns its glyphs into quads of the
 * shared atlas, and keeps layouts for the next request with the same text and settings. Layout
 * looks in a table and has LayoutBuilder work only when nothing there matches; the preferred sizes
 * take the same way with some limits lifted. The table and its counters belong to the whole
 * program and have to be used by one thread at a time. Heights grow upwards, so a line reaches
 * from `top` down to `top - height`.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/text/GlyphAtlas.h"
#include "engine/text/LayoutBuilder.h"

namespace engine {

// --- Carets

static float LeadingEdge(const TextCharacter& c) { return c.rightToLeft ? c.x + c.advance : c.x; }

// An index outside is moved to the nearest entry, so there must be at least one.
Rect TextLayout::Caret(int character) const {
  const TextCharacter& c = characters_[Clamp(character, 0, static_cast<int>(characters_.size()) - 1)];
  const TextLine& line = lines_[c.line];
  return {LeadingEdge(c), line.top - line.height, 0, line.height};
}

int TextLayout::CaretAt(Vector2 place) const {
  size_t number = 0;
  while (number + 1 < lines_.size() && place.y < lines_[number].top - lines_[number].height) ++number;
  const TextLine& line = lines_[number];
  // The last line has one more entry, the place behind the whole text. Behind any other line's end
  // the next line begins, so that place is left to it.
  int end = line.end + (number + 1 == lines_.size() ? 1 : 0), best = line.first;
  float distance = INFINITY;
  for (int i = line.first; i < end; ++i) {
    float away = std::abs(LeadingEdge(characters_[i]) - place.x);
    // Marks are passed over, as a caret can't stand between a letter and its mark.
    if (characters_[i].starts && away < distance) {
      best = i;
      distance = away;
    }
  }
  return best;
}

std::vector<Rect> TextLayout::Selection(int from, int to) const {
  std::vector<Rect> areas;
  for (const TextLine& line : lines_) {
    std::vector<Rect> parts;
    for (int i = std::max(from, line.first); i < std::min(to, line.end); ++i)
      if (characters_[i].advance > 0)
        parts.push_back({characters_[i].x, line.top - line.height, characters_[i].advance, line.height});
    // Where directions mix, neighbours in the text needn't be neighbours on the line, so the parts
    // are joined in the order they are seen.
    std::sort(parts.begin(), parts.end(), [](const Rect& a, const Rect& b) { return a.x < b.x; });
    for (size_t i = 0; i < parts.size(); ++i) {
      // Gaps below a hundredth of the line height, 0.2 for a height of 20, are taken as rounding.
      // The first part of a line never joins, or it would reach into the line before.
      bool joins = i > 0 && parts[i].x - areas.back().XMax() < 0.01f * line.height;
      if (joins)
        areas.back().width = parts[i].XMax() - areas.back().x;
      else
        areas.push_back(parts[i]);
    }
  }
  return areas;
}

// --- Drawing

// Larger ones are drawn from a picture of this size.
static constexpr float kLargestPicture = 160;

static GlyphQuad QuadOf(const TextLayout::Glyph& glyph, float pixelsPerUnit, const Color& color,
                        GlyphAtlas& atlas) {
  // A glyph of size 100 at 2 pixels per unit needs 200 pixels: it is drawn at 160 and stretched by
  // 1.25.
  float pixels = glyph.size * pixelsPerUnit, drawn = std::min(pixels, kLargestPicture),
        scale = pixels / drawn;
  const AtlasGlyph& picture = atlas.Find(*glyph.face, glyph.id, drawn, glyph.embolden, glyph.slant);
  // On whole pixels, so that it stays sharp.
  Vector2 pen(std::floor(glyph.pen.x * pixelsPerUnit + 0.5f), std::floor(glyph.pen.y * pixelsPerUnit + 0.5f));
  // The width serves both directions, so the texture has to be square.
  float unit = 1 / pixelsPerUnit, share = 1 / static_cast<float>(atlas.GetTexture()->Width());
  const Rect& p = picture.pixels;
  return {{(pen.x + picture.left * scale) * unit, (pen.y + picture.bottom * scale) * unit,
           p.width * scale * unit, p.height * scale * unit},
          {p.x * share, p.y * share, p.width * share, p.height * share},
          glyph.colored ? glyph.color.WithAlpha(glyph.color.a * color.a) : color};
}

Ref<Texture> TextLayout::Draw(std::vector<GlyphQuad>& quads, const Color& color) const {
  constexpr int kAttempts = 5;  // the texture may grow under way, several times for the first long text
  GlyphAtlas& atlas = GlyphAtlas::Shared();
  size_t start = quads.size();
  // When the atlas changes during a pass, quads made earlier in it point to old places, so all are
  // made again. What the caller had in `quads` before is kept.
  for (int attempt = 0, generation = -1; attempt < kAttempts && generation != atlas.Generation(); ++attempt) {
    generation = atlas.Generation();
    quads.resize(start);
    for (const Glyph& glyph : glyphs_) {
      GlyphQuad quad = QuadOf(glyph, pixelsPerUnit_, color, atlas);
      // Spaces have no picture and need no quad.
      if (quad.place.width > 0) quads.push_back(quad);
    }
  }
  atlas.Apply();
  return atlas.GetTexture();
}

// --- What was laid out before

namespace {

constexpr size_t kKept = 300000;  // characters in all layouts together, some 30 MB

struct Known {
  std::string text;
  TextSettings settings;
  std::shared_ptr<const TextLayout> layout;
  uint64_t used;
};
std::unordered_multimap<size_t, Known>& KnownLayouts() {
  // Never destroyed, so that it can still be used while the program ends.
  static auto& known = *new std::unordered_multimap<size_t, Known>;
  return known;
}
uint64_t uses = 0;
size_t charactersKept = 0;

// The fixed part makes very short texts count as well, since each has a whole layout.
size_t CostOf(std::string_view text) { return text.size() + 20; }

// Takes in only some of the settings. Layouts that differ in others share a hash, which is why
// Layout compares text and settings in full.
size_t HashOf(std::string_view text, const TextSettings& s) {
  size_t hash = std::hash<std::string_view>()(text);
  for (float v : {s.fontSize, s.extents.x, s.extents.y, s.pixelsPerUnit})
    hash = hash * 31 + std::hash<float>()(v);
  return hash;
}

// Drops what was used before the median: of the uses 1, 2, 3, 4 the limit is 3, and 1 and 2 go.
// The table must not be empty.
void ForgetOldLayouts() {
  std::vector<uint64_t> ages;
  for (const auto& [hash, known] : KnownLayouts()) ages.push_back(known.used);
  std::nth_element(ages.begin(), ages.begin() + ages.size() / 2, ages.end());
  uint64_t limit = ages[ages.size() / 2];
  std::erase_if(KnownLayouts(), [&](const auto& entry) {
    bool old = entry.second.used < limit;
    // Has to take off just what Layout added, or the total drifts away from the table.
    if (old) charactersKept -= CostOf(entry.second.text);
    return old;
  });
}

}  // namespace

std::shared_ptr<const TextLayout> Layout(std::string_view text, const TextSettings& settings) {
  size_t hash = HashOf(text, settings);
  auto [first, end] = KnownLayouts().equal_range(hash);
  for (auto i = first; i != end; ++i) {
    Known& known = i->second;
    if (known.text != text || !(known.settings == settings)) continue;
    known.used = ++uses;
    return known.layout;
  }
  std::shared_ptr<const TextLayout> layout = LayoutBuilder(text, settings).Build();
  // Forgetting comes before adding, so the new layout can't be dropped at once. Layouts still held
  // elsewhere live on through their shared pointers.
  if (charactersKept > kKept) ForgetOldLayouts();
  charactersKept += CostOf(text);
  KnownLayouts().emplace(hash, Known{std::string(text), settings, layout, ++uses});
  return layout;
}

void ForgetLayouts() {
  KnownLayouts().clear();
  charactersKept = 0;
}

float PreferredWidth(std::string_view text, const TextSettings& settings) {
  TextSettings free = settings;
  free.bestFit = false;
  free.horizontal = HorizontalWrap::kOverflow;
  free.vertical = VerticalWrap::kOverflow;
  // Clearing the extents also lets boxes of different sizes find the same kept layout.
  free.extents = {};
  return Layout(text, free)->Size().x;
}

float PreferredHeight(std::string_view text, const TextSettings& settings) {
  TextSettings free = settings;
  free.bestFit = false;
  free.vertical = VerticalWrap::kOverflow;
  // The width stays, since the height depends on where lines wrap.
  free.extents.y = 0;
  return Layout(text, free)->Size().y;
}

}  // namespace engine
