#include "bench/bench.h"
#include "engine/app/log.h"
#include "engine/text/text_generator.h"

namespace Korvastel::TextBench {

using namespace Bench;

KORVASTEL_BENCH("asking again for an unchanged text of 500 letters / setting it anew", 0.01) {
    Log::Capture log; // there are no fonts here, so the letters are boxes
    std::string text;
    while (text.size() < 500) text += "The quick <b>brown</b> fox. ";
    TextSettings settings;
    settings.extents = {400, 1000};
    TextGenerator generator;
    auto setAnew = [&] {
        generator.Invalidate();
        generator.Generate(text, settings);
    };
    setAnew();
    Require(Allocations(setAnew) == 0, "Setting a text of known letters allocates nothing.");
    Require(Allocations([&] { Use(TextGenerator::PreferredWidth(text, settings) + TextGenerator::PreferredHeight(text, settings)); }) == 0,
            "Measuring a text of known letters allocates nothing.");
    return Ratio([&] { generator.Generate(text, settings); }, setAnew);
}

} // namespace Korvastel::TextBench
