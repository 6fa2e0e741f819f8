/*
 * Turns the words of a package's resource list into the numbers of the type tables. Each function
 * searches a fixed table for the exact word and has its own number for words that aren't there.
 */
#include "books/ImportUtil.h"

#include "books/ResourceType.h"

#include <algorithm>
#include <iterator>

namespace books {

using namespace resourceType;

namespace {

struct Meaning {
    QLatin1String word;
    int id;
};

// The empty word has an entry, so a blank type becomes Untyped, while an unknown one becomes
// External.
const Meaning resourceTypes[] = {
    { QLatin1String(""), Untyped },
    { QLatin1String("audio"), Audio },
    { QLatin1String("video"), Video },
    { QLatin1String("image"), Image },
    { QLatin1String("exercise"), Exercise },
    { QLatin1String("link"), WebLink },
    { QLatin1String("other"), External },
    { QLatin1String("zip"), External },
    { QLatin1String("zoom_edit"), Settings }, // a text note that opens from its page
    { QLatin1String("swf"), Browser },
    { QLatin1String("karaoke"), Karaoke },
    { QLatin1String("capture"), Crop },
    { QLatin1String("zoom"), Crop },
    { QLatin1String("zoom_correct"), Crop },
};

const Meaning learningTypes[] = {
    { QLatin1String("exe"), 1 },
    { QLatin1String("audio"), 2 },
    { QLatin1String("video"), 3 },
    { QLatin1String("animation"), 4 },
    { QLatin1String("capture"), 5 },
    { QLatin1String("link"), 6 },
    { QLatin1String("userlink"), 6 },
    { QLatin1String("simulation"), 8 },
    { QLatin1String("logiciel"), 10 },
    { QLatin1String("carte"), 12 },
    { QLatin1String("followtext"), 13 },
    { QLatin1String("image"), 19 },
    { QLatin1String("weburl"), 23 },
    { QLatin1String("document"), 27 },
    { QLatin1String("rec"), 29 },
};
constexpr int OtherLearningType = 18;

template <std::size_t Count>
int lookUp(const Meaning (&meanings)[Count], QStringView word, int otherwise)
{
    // The comparison heeds case, so "Audio" isn't found, and the first match wins if a word is
    // entered twice.
    const auto* found = std::find_if(std::begin(meanings), std::end(meanings),
        [word](const Meaning& meaning) { return meaning.word == word; });
    return found != std::end(meanings) ? found->id : otherwise;
}

} // namespace

int ImportUtil::getResourceTypeID(QStringView type)
{
    return lookUp(resourceTypes, type, External);
}

int ImportUtil::getLearningTypeID(QStringView icon)
{
    const QLatin1String suffix("_user");
    const auto place = icon.indexOf(suffix);
    if (place < 0)
        return lookUp(learningTypes, icon, OtherLearningType);
    // "exe_user" has the suffix at 3; without it "exe" remains, which gives 1. "userlink" has no
    // underscore, so it was looked up unchanged above and gives 6.
    const auto word = icon.toString().remove(place, suffix.size());
    return lookUp(learningTypes, word, OtherLearningType);
}

} // namespace books
