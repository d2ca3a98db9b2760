#pragma once
// The service's access tokens: "header.payload.signature", each part base64url. They are only read here: the
// service checks them.
#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/Fields.h"

namespace MirelStore {

struct WebTokenHeader {
  std::string Algorithm, TokenFormat, Token;
  void Fields(engine::FieldVisitor& f) { f("alg", Algorithm), f("typ", TokenFormat), f("tok", Token); }
};
struct WebTokenPayload {
  std::string AccountId, Audience, Issuer, Subject;
  int64_t DeviceLogin = 0, Expiry = 0;  // seconds since 1970, UTC
  void Fields(engine::FieldVisitor& f) {
    f("id", AccountId), f("iat", DeviceLogin), f("exp", Expiry), f("aud", Audience), f("iss", Issuer),
        f("sub", Subject);
  }
};

struct WebToken {
  WebTokenHeader Header;
  WebTokenPayload Payload;
  std::string Signature;                                                // as it came
  static std::optional<WebToken> Create(std::string_view accessToken);  // none when it is no token
  std::string Encode() const;
};

class JsonWebTokenUtil {
 public:
  static std::string GetAccountId(const std::string& accessToken);  // empty: there is none
  static std::string Base64UrlEncode(std::string_view bytes);
  // Throws std::runtime_error when it is none. Only ASCII comes out; anything else is "?".
  static std::string Base64UrlDecode(std::string text);
};

}  // namespace MirelStore
