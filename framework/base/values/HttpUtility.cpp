#include "framework/base/values/HttpUtility.h"

#include <charconv>

#include "engine/core/Text.h"

using namespace engine;

namespace MirelUtils {

// --- NameValueCollection

static bool SameName(const std::optional<std::string>& a, const std::optional<std::string>& b) {
  return a.has_value() == b.has_value() && (!a || ToLower(*a) == ToLower(*b));
}

std::vector<std::string> NameValueCollection::GetValues(const std::optional<std::string>& name) const {
  std::vector<std::string> values;
  for (const Item& item : items_)
    if (SameName(item.name, name)) values.push_back(item.value);
  return values;
}

std::optional<std::string> NameValueCollection::Get(const std::optional<std::string>& name) const {
  std::vector<std::string> values = GetValues(name);
  return values.empty() ? std::optional<std::string>() : Join(values, ",");
}

std::string NameValueCollection::ToString() const {
  std::vector<std::string> pairs;
  for (const Item& item : items_)
    pairs.push_back((item.name ? HttpUtility::UrlEncode(*item.name) + "=" : "") +
                    HttpUtility::UrlEncode(item.value));
  return Join(pairs, "&");
}

// --- HttpUtility

static bool IsPlainInUrl(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
         std::string_view("-_.!*()").find(c) != std::string_view::npos;
}

std::string HttpUtility::UrlEncode(std::string_view text) {
  std::string out;
  for (char c : text) {
    if (IsPlainInUrl(c))
      out += c;
    else if (c == ' ')
      out += '+';
    else
      out += Format("%{0:x2}", static_cast<int>(static_cast<unsigned char>(c)));
  }
  return out;
}

// The whole text as a number; false for anything else.
static bool ParseNumber(std::string_view text, int base, uint32_t& value) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, base);
  return error == std::errc() && end == text.data() + text.size() && !text.empty();
}

std::string HttpUtility::UrlDecode(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    uint32_t byte = 0;
    if (text[i] == '%' && i + 2 < text.size() && ParseNumber(text.substr(i + 1, 2), 16, byte)) {
      out += static_cast<char>(byte);
      i += 2;
    } else {
      out += text[i] == '+' ? ' ' : text[i];
    }
  }
  return out;
}

// Empty when there is no such entity.
static std::string CharacterOfEntity(std::string_view entity) {
  static constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"amp", "&"}, {"lt", "<"}, {"gt", ">"}, {"quot", "\""}, {"apos", "'"}, {"nbsp", "\u00a0"}};
  for (const auto& [name, character] : names)
    if (entity == name) return std::string(character);
  if (!entity.starts_with('#')) return {};
  bool hex = entity.size() > 1 && (entity[1] == 'x' || entity[1] == 'X');
  uint32_t code = 0;
  if (!ParseNumber(entity.substr(hex ? 2 : 1), hex ? 16 : 10, code) || code == 0 || code > 0x10ffff)
    return {};
  char32_t character = code;
  return Utf8(std::u32string_view(&character, 1));
}

std::string HttpUtility::HtmlDecode(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    size_t end = text[i] == '&' ? text.find_first_of(";&", i + 1) : std::string_view::npos;
    std::string character;
    if (end != std::string_view::npos && text[end] == ';')
      character = CharacterOfEntity(text.substr(i + 1, end - i - 1));
    if (character.empty()) {
      out += text[i];
    } else {
      out += character;
      i = end;
    }
  }
  return out;
}

std::string HttpUtility::JavaScriptStringEncode(std::string_view text) {
  static constexpr std::string_view escaped = "\b\t\n\f\r\"\\", letters = "btnfr\"\\";
  std::string out;
  for (char c : text) {
    size_t letter = escaped.find(c);
    if (letter != std::string_view::npos)
      out += {'\\', letters[letter]};
    else if ((c >= 0 && c < ' ') || c == '\'' || c == '<' || c == '>')
      out += Format("\\u{0:x4}", static_cast<int>(c));
    else
      out += c;
  }
  return out;
}

NameValueCollection HttpUtility::ParseQueryString(std::string_view query) {
  NameValueCollection values;
  if (query.starts_with('?')) query.remove_prefix(1);
  if (query.empty()) return values;
  for (const std::string& part : Split(HtmlDecode(query), '&')) {
    size_t equals = part.find('=');
    if (equals == std::string::npos)
      values.Add({}, UrlDecode(part));
    else
      values.Add(UrlDecode(part.substr(0, equals)), UrlDecode(part.substr(equals + 1)));
  }
  return values;
}

}  // namespace MirelUtils
