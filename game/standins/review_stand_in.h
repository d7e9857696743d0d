#pragma once
#include "engine/device/platform_review.h"

namespace Korvastel::KX::StandIns {

class ReviewStandIn : public Object, public virtual IPlatformReview {
public:
    void Ask(const Callback<>& over) override;
};

} // namespace Korvastel::KX::StandIns
