#pragma once
#include <utility>

namespace Korvastel {

// Holds a flag up until the end of the scope, also when something throws. Inner scopes leave it up.
class RaisedFlag {
public:
    explicit RaisedFlag(bool& flag) : _flag(flag), _before(std::exchange(flag, true)) {}
    RaisedFlag(const RaisedFlag&) = delete;
    RaisedFlag& operator=(const RaisedFlag&) = delete;
    ~RaisedFlag() { _flag = _before; }
private:
    bool& _flag;
    bool _before;
};

} // namespace Korvastel
