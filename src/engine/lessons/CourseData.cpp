/*
 * Reads a lesson and its slides from XML, writes them back, and keeps the positions of the slides
 * at 1, 2, 3 and so on without gaps. Two tables of fields, built on first use, serve both
 * directions, so a field added there is read as well as written. The vector itself is never
 * reordered: sorting and moving change the positions alone. Removing and moving mark the lesson as
 * changed; storing it is left to the caller.
 */
#include "engine/lessons/CourseData.h"

#include "engine/editors/Fields.h"

#include <algorithm>

using namespace runtime;

namespace engine::lessons {
namespace {

using editors::Fields;

void readPosition(const XmlNode& element, SlideData& slide)
{
    slide.position = element.text().toInt();
}

XmlNode::Ptr writePosition(const SlideData& slide)
{
    return XmlNode::element("position", QString::number(slide.position));
}

const Fields<SlideData>& slideFields()
{
    static const Fields<SlideData> fields{ { "id", &SlideData::id }, { "type", &SlideData::type },
        { "title", &SlideData::title }, { "position", readPosition, writePosition } };
    return fields;
}

const Fields<CourseData>& courseFields()
{
    static const Fields<CourseData> fields{ { "id", &CourseData::id }, { "title", &CourseData::title },
        { "slides", "slide", &CourseData::slides } };
    return fields;
}

// The pointer leads into the vector itself, so it must not be kept once a slide is added or
// removed. No match gives null.
template <class Slides, class Is>
SlideData* findSlide(Slides& slides, Is is)
{
    const auto found = std::find_if(slides.begin(), slides.end(), is);
    return found == slides.end() ? nullptr : &*found;
}

} // namespace

SlideData SlideData::read(const XmlNode& element)
{
    SlideData slide;
    // Set before the fields are read: an empty id would mean that the slide isn't stored yet.
    slide.id = "-1";
    slideFields().read(element, slide);
    return slide;
}

XmlNode::Ptr SlideData::getXml() const
{
    return slideFields().element("slide", *this);
}

CourseData::CourseData(const XmlNode::Ptr& document)
{
    if (!document)
        return;
    // Kept aside because the document can bring the word "null" as its title, which would
    // overwrite the default.
    const auto untitled = title;
    id = "-1";
    courseFields().read(*document, *this);
    if (title == "null")
        title = untitled;
    closeGaps();
}

XmlNode::Ptr CourseData::getXml() const
{
    return courseFields().element("map_data", *this);
}

// A slide whose position is missing, or that of another one, would be seen nowhere.
void CourseData::closeGaps()
{
    std::vector<SlideData*> sorted;
    for (auto& slide : slides)
        sorted.push_back(&slide);
    // Stable, so slides with equal positions stay in the order in which they were made: 0, 2, 2, 5
    // become 1, 2, 3, 4.
    std::stable_sort(sorted.begin(), sorted.end(),
        [](const auto* one, const auto* other) { return one->position < other->position; });
    for (int position = 1; auto* slide : sorted)
        slide->position = position++;
}

SlideData* CourseData::getSlideDataById(const QString& id)
{
    return findSlide(slides, [&](const auto& slide) { return slide.id == id; });
}

SlideData* CourseData::getSlideDataByPosition(int position)
{
    return findSlide(slides, [&](const auto& slide) { return slide.position == position; });
}

SlideData* CourseData::getFirstSlideData()
{
    return slides.empty() ? nullptr : &slides.front();
}

void CourseData::removeSlideData(const QString& id)
{
    std::erase_if(slides, [&](const auto& slide) { return slide.id == id; });
    closeGaps();
    isChanged = true;
}

void CourseData::moveSlideData(const QString& id, int position)
{
    auto* moved = getSlideDataById(id);
    if (!moved || moved->position == position)
        return;
    const int before = moved->position;
    // From 2 to 4, the slides at 3 and 4 go to 2 and 3; from 4 to 2, those at 2 and 3 go to 3 and
    // 4. The moved one still stands at `before`, fits neither test and is set last.
    for (auto& slide : slides) {
        if (before < slide.position && slide.position <= position)
            --slide.position;
        else if (position <= slide.position && slide.position < before)
            ++slide.position;
    }
    moved->position = position;
    isChanged = true;
}

} // namespace engine::lessons
