/*
 * Looks up a server's address by environment in a short list, with ServerType as the choice for
 * ServerUrl. Setting an address replaces the earlier one, and an environment not in the list gives
 * an empty string.
 */
#pragma once
// A server's address for each environment, and which of them holds.
#include <string>
#include <vector>

#include "framework/parents/flows/settings/StorePrefs.h"

namespace MirelStore {

class ServerUrlConfiguration {
 public:
  void Fields(engine::FieldVisitor& f) { f("m_ServerType", ServerType), f("m_ServerUrls", m_ServerUrls); }
  StoreEnvironment ServerType{};
  std::string ServerUrl() const { return GetServerUrl(ServerType); }
  std::string GetServerUrl(StoreEnvironment type) const {  // empty: none
    for (const Server& server : m_ServerUrls)
      if (server.m_Type == type) return server.m_Url;
    return {};
  }
  void SetServerUrl(StoreEnvironment type, const std::string& url) {
    // Removed first, since the lookup takes the first match and an old entry would hide the new
    // one.
    std::erase_if(m_ServerUrls, [type](const Server& server) { return server.m_Type == type; });
    m_ServerUrls.push_back({type, url});
  }

 private:
  struct Server {
    StoreEnvironment m_Type{};
    std::string m_Url;
    void Fields(engine::FieldVisitor& f) { f("m_Type", m_Type), f("m_Url", m_Url); }
  };
  std::vector<Server> m_ServerUrls;
};

}  // namespace MirelStore
