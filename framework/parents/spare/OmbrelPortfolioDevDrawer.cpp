/*
 * Draws a JSON text as nested rows with buttons that open and close them. DrawDebugUI parses the
 * text anew at each call and hands the root to DrawSection, which calls itself for what lies
 * inside. Which sections are open is kept between calls in the shared map, under a path that grows
 * with the depth.
 */
#include "framework/parents/spare/OmbrelPortfolioDevDrawer.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/gui/Gui.h"

using namespace engine;
using Json = nlohmann::ordered_json;

namespace MirelStore {

namespace {

constexpr float kIndentSpacing = 15;

std::string TextOf(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

void DrawRow(float indent, const std::string& text) {
  Gui::BeginHorizontal();
  if (indent > 0) Gui::Space(indent);
  Gui::Label(text);
  Gui::EndHorizontal();
}

bool DrawHead(bool isExpanded, const std::string& title, float indent) {
  Gui::BeginHorizontal();
  if (indent > 0) Gui::Space(indent);
  if (Gui::Button(isExpanded ? "Hide" : "Show", {.width = 75})) isExpanded = !isExpanded;
  Gui::Label(title);
  Gui::EndHorizontal();
  return isExpanded;
}

void DrawSection(OmbrelPortfolioDevDrawer::ExpandedSections& expanded, const std::string& path,
                 const std::string& title, float indent, const Json& json) {
  // A path not yet in the map is added as false, so sections start closed.
  bool& isExpanded = expanded[path];
  isExpanded = DrawHead(isExpanded, title, indent);
  if (!isExpanded) return;
  const float inner = indent + kIndentSpacing;
  if (json.is_object()) {
    for (const auto& [name, value] : json.items()) {
      if (value.is_structured())
        DrawSection(expanded, path + name, name, inner, value);
      else if (name != "id")
        DrawRow(inner, name + ": " + TextOf(value));
    }
  } else if (json.is_array()) {
    for (size_t i = 0; i < json.size(); ++i) {
      std::string id = json[i].is_object() && json[i].contains("id") ? TextOf(json[i]["id"]) : "";
      // The path counts from 1 and the title from 0: under \"pcards\" the second element has the
      // path \"pcardsarray2\" and, without an id, the title \"Element 1\".
      DrawSection(expanded, Format("{0}array{1}", path, i + 1), id.empty() ? Format("Element {0}", i) : id,
                  inner, json[i]);
    }
  } else {
    DrawRow(indent, TextOf(json));
  }
}

}  // namespace

void OmbrelPortfolioDevDrawer::DrawDebugUI() {
  Json json = Json::parse(m_Json);
  if (!json.is_object()) throw std::invalid_argument("A portfolio is a JSON object.");
  DrawSection(*m_ExpandedSections, m_Identifier, "Portfolio Identifier: " + m_Identifier, 0, json);
}

}  // namespace MirelStore
