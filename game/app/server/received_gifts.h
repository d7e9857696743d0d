#pragma once
#include "game/app/transactions/transaction_components.h"

namespace Korvastel::KX::Server {

// Which of the server's gifts are in the player's data: the ids of letters, and codes. Each is saved together with what was in it. The server
// is told with the next request, and gives again whatever never arrived.
class ReceivedGifts : public Object, public virtual Storage::IStorageObserver, public virtual Storage::IStorageWriter {
public:
    static constexpr const char *Letters = "letters", *Codes = "codes";
    static bool Has(const std::string& kind, const std::string& id);
    static void TellServer(const HashPtr& request, const std::string& kind);
    static void Add(const std::string& kind, const std::string& id, Transactions::AppTransaction& transaction);
    void Clear() override { _ids.clear(); }
    void Reload(const HashPtr& data) override;
    void Write(const HashPtr& data) override;
private:
    static constexpr size_t Most = 100; // of each kind; by then the server has been told of the oldest
    std::map<std::string, std::vector<std::string>> _ids; // by kind; the newest is last
};

} // namespace Korvastel::KX::Server
