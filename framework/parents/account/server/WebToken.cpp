/*
 * Takes a three-part access token apart and puts it together again. Create decodes the first two
 * parts to JSON and fills the structs from it, and Encode goes the other way. A failure in Create
 * ends as an empty optional, and so as an empty account id in GetAccountId.
 */
#include "framework/parents/account/server/WebToken.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Text.h"
#include "framework/base/values/Hashes.h"
#include "framework/base/values/JsonConvert.h"

using MirelStorage::Base64;
using MirelUtils::JsonConvert;

namespace MirelStore {

std::optional<WebToken> WebToken::Create(std::string_view accessToken) {
  std::vector<std::string> parts = engine::Split(accessToken, '.');
  if (parts.size() != 3) return {};
  try {
    auto read = [&parts](size_t part) { return JsonWebTokenUtil::Base64UrlDecode(parts[part]); };
    return WebToken{JsonConvert::DeserializeObject<WebTokenHeader>(read(0)),
                    JsonConvert::DeserializeObject<WebTokenPayload>(read(1)), parts[2]};
  } catch (const std::exception&) {
    return {};
  }
}

std::string WebToken::Encode() const {
  auto write = [](const auto& part) {
    return JsonWebTokenUtil::Base64UrlEncode(JsonConvert::SerializeObject(part));
  };
  // The signature is repeated undecoded, so it fits only while header and payload serialize to the
  // very bytes that were signed.
  return write(Header) + "." + write(Payload) + "." + Signature;
}

std::string JsonWebTokenUtil::GetAccountId(const std::string& accessToken) {
  std::optional<WebToken> token = WebToken::Create(accessToken);
  return token ? token->Payload.AccountId : "";
}

std::string JsonWebTokenUtil::Base64UrlEncode(std::string_view bytes) {
  std::string text = Base64::Encode(bytes);
  // Works for empty text too: find_last_not_of gives npos, and npos + 1 wraps to 0.
  text.resize(text.find_last_not_of('=') + 1);
  std::replace(text.begin(), text.end(), '+', '-');
  std::replace(text.begin(), text.end(), '/', '_');
  return text;
}

std::string JsonWebTokenUtil::Base64UrlDecode(std::string text) {
  // A lone character after the groups of four carries 6 bits, too few for a byte.
  if (text.size() % 4 == 1) throw std::runtime_error("No text has this length.");
  std::replace(text.begin(), text.end(), '-', '+');
  std::replace(text.begin(), text.end(), '_', '/');
  // Restores the padding that Base64UrlEncode cuts: 6 characters get 2, 7 get 1, and 8 get none
  // thanks to the outer % 4.
  text.append((4 - text.size() % 4) % 4, '=');
  std::string decoded = Base64::Decode(text);
  // Goes byte by byte, so a UTF-8 letter of two bytes becomes two question marks.
  std::replace_if(
      decoded.begin(), decoded.end(), [](char c) { return static_cast<signed char>(c) < 0; }, '?');
  return decoded;
}

}  // namespace MirelStore
