/*
 * Runs each request type against a host that answers a set number of questions and then falls
 * silent, to check how long the request lives. A request is handed to the mediator, which keeps it
 * as a child while it waits, and its questions rise from there to the host. It must be released
 * either when it completes or when the mediator lets go of its children. A callback that is called
 * after that must do no harm. The answers are the same for all types, so results are not looked
 * at.
 */
#include "engine/requests/RequestController.h"

#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/AnnotationsListAddRequest.h"
#include "engine/requests/AnnotationsListEditRequest.h"
#include "engine/requests/AnnotationsListRequest.h"
#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/BrowserDataRequest.h"
#include "engine/requests/CollectionsBarRequest.h"
#include "engine/requests/CropDataRequest.h"
#include "engine/requests/CropUserDataGetRequest.h"
#include "engine/requests/CropUserDataSetRequest.h"
#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/DrawingToolsSetDataRequest.h"
#include "engine/requests/ExerciseDataRequest.h"
#include "engine/requests/ExerciseGetUserDataRequest.h"
#include "engine/requests/ExerciseGetUserViewRequest.h"
#include "engine/requests/ExerciseReportRequest.h"
#include "engine/requests/ExerciseSetUserDataRequest.h"
#include "engine/requests/ExerciseSettingsRequest.h"
#include "engine/requests/ExternalResourceDataRequest.h"
#include "engine/requests/GalleryDataRequest.h"
#include "engine/requests/InaDataRequest.h"
#include "engine/requests/KaraokeDataRequest.h"
#include "engine/requests/LessonCopyRequest.h"
#include "engine/requests/LessonGetDataRequest.h"
#include "engine/requests/LessonGetResourceDataRequest.h"
#include "engine/requests/LessonGetSlideDataRequest.h"
#include "engine/requests/LessonSetDataRequest.h"
#include "engine/requests/LessonSetSlideDataRequest.h"
#include "engine/requests/LinkAddRequest.h"
#include "engine/requests/LinkRemoveRequest.h"
#include "engine/requests/LinkUpdateRequest.h"
#include "engine/requests/MapDeleteRequest.h"
#include "engine/requests/MapGetDataRequest.h"
#include "engine/requests/MapListRequest.h"
#include "engine/requests/MapSetDataRequest.h"
#include "engine/requests/NavigationDataRequest.h"
#include "engine/requests/PageButtonDataRequest.h"
#include "engine/requests/PageDataRequest.h"
#include "engine/requests/PageViewerSettingsRequest.h"
#include "engine/requests/ReadyToUseGetRequest.h"
#include "engine/requests/ReadyToUseSetRequest.h"
#include "engine/requests/ResourcesFilterRequest.h"
#include "engine/requests/ResourcesPanelBooksRequest.h"
#include "engine/requests/ResourcesPanelTreeRequest.h"
#include "engine/requests/ResourcesPanelTypesRequest.h"
#include "engine/requests/ResourcesRefRequest.h"
#include "engine/requests/SwfDataRequest.h"
#include "engine/requests/VideoDataRequest.h"
#include "runtime/values/Json.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using runtime::Value;

// In these every request finds what it looks for.
const char* const Parameters = R"({"resource_id": 2, "id": 2, "target": [{"id": 2}], "data": "A",
    "left": {"resource_id": 2}, "right": {"resource_id": 2}, "items": [{"id": 1}, {"id": 2}],
    "courseId": 1, "slideId": 1, "playAnnotationXml": "A"})";
// One row serves for all the questions that expect rows, so it holds the fields of a resource, its
// content and its assets together.
const char* const Rows
    = R"([{"id": 1, "resource_id": 2, "resource_type_id": 26, "title": "A", "content": "{}",
    "assets": [{"use": "launch_file", "filename": "zarn:/a/data.xml"}, {"use": "page_swf"}]}])";

// Answers so many questions, then falls silent.
class TiringHost : public runtime::View {
public:
    // Questions are grouped by the shape of their answer: a list of rows, a single row, a number
    // for changes, an address for files. A question that isn't named here gets no answer and
    // leaves callback as it was.
    explicit TiringHost(int answers)
        : _left(answers)
    {
        const auto rows = *runtime::json::parse(QByteArray(Rows));
        for (const auto* question : { "RESOURCE_REQUEST", "RESOURCE_LINKS_REQUEST", "GET_LINKS",
                 "GET_RESOURCES", "GET_RESOURCES_TYPES", "SETTING_REQUEST", "RESOURCE_REF_REQUEST" })
            answer(question, rows);
        // These two expect an object, so they get the row itself and not the list.
        for (const auto* question : { "BOOTSTRAP_DATA_REQUEST", "LEARNING_TYPE_ASSETS_REQUEST" })
            answer(question, rows.at(0));
        for (const auto* question : { "ADD_RESOURCE", "UPDATE_RESOURCE", "REMOVE_RESOURCE", "ADD_LINK",
                 "UPDATE_LINK", "REMOVE_LINK" })
            answer(question, 3);
        for (const auto* question : { "FILE_REQUEST", "SAVE_FILE_REQUEST" })
            answer(question, "file:///nowhere/data.xml");
    }

    // Kept so that the test can call it after the request has gone. It must not own the request,
    // or the request would stay alive with the host.
    Value callback; // of the last question

private:
    // All questions draw on the same count: with 2 answers to give, the third question meets
    // silence whatever its name.
    void answer(const char* question, const Value& with)
    {
        listen(question, this, [=, this](runtime::Event& event) {
            // Kept before the answer is given, because the answer can lead straight to the next
            // question, whose callback then has to remain. For the same reason the count is
            // lowered before take() runs.
            callback = event.info()["callback"];
            if (_left-- > 0)
                event.targetAs<Answerable>()->take(event.info(), with);
        });
    }

    // Answers still to give; it drops below zero once the host is silent, which the comparison
    // allows for.
    int _left;
};

// Empty, since typed tests need a fixture template; its parameter is the request under test.
template <class R>
class EveryRequest : public testing::Test {
};

using All = testing::Types<AddResourceRequest, AnnotationsListAddRequest, AnnotationsListEditRequest,
    AnnotationsListRequest, BootstrapDataRequest, BrowserDataRequest, CollectionsBarRequest, CropDataRequest,
    CropUserDataGetRequest, CropUserDataSetRequest, DrawingToolsDataRequest, DrawingToolsSetDataRequest,
    ExerciseDataRequest, ExerciseGetUserDataRequest, ExerciseGetUserViewRequest, ExerciseReportRequest,
    ExerciseSetUserDataRequest, ExerciseSettingsRequest, ExternalResourceDataRequest, GalleryDataRequest,
    InaDataRequest, KaraokeDataRequest, LessonCopyRequest, LessonGetDataRequest, LessonGetResourceDataRequest,
    LessonGetSlideDataRequest, LessonSetDataRequest, LessonSetSlideDataRequest, LinkAddRequest,
    LinkRemoveRequest, LinkUpdateRequest, MapDeleteRequest, MapGetDataRequest, MapListRequest,
    MapSetDataRequest, NavigationDataRequest, PageButtonDataRequest, PageDataRequest,
    PageViewerSettingsRequest, ReadyToUseGetRequest, ReadyToUseSetRequest, ResourcesFilterRequest,
    ResourcesPanelBooksRequest, ResourcesPanelTreeRequest, ResourcesPanelTypesRequest, ResourcesRefRequest,
    SwfDataRequest, VideoDataRequest>;
// The tests below are made once for each type in the list, so a new request is covered by adding
// it there with its header.
TYPED_TEST_SUITE(EveryRequest, All);

TYPED_TEST(EveryRequest, GoesAtItsEndOrWithItsMediator)
{
    // From 0, where the first question already stays open, up to 7. A request with fewer questions
    // completes and simply leaves answers over.
    for (int answers = 0; answers < 8; ++answers) {
        const auto host = std::make_shared<TiringHost>(answers);
        const auto mediator = host->template make<runtime::View>();
        auto request = std::make_shared<TypeParam>();
        // Watched weakly, as request is moved away below and the test must not keep it alive.
        const std::weak_ptr<runtime::View> watched = request;
        request->setRequest(*runtime::json::parse(QByteArray(Parameters)));
        runRequest(*mediator, std::move(request), [](auto&) {});
        // Two states are allowed: complete and released, or waiting below the mediator. A request
        // that something other than the mediator keeps alive fails here.
        EXPECT_EQ(watched.expired(), mediator->children().empty());

        // A waiting request has no owner after this, even though the host still holds its
        // callback.
        mediator->removeChildren();
        EXPECT_TRUE(watched.expired()) << "after answers: " << answers;
        // A late answer has to notice that the request is gone and do nothing with it.
        host->callback.call({ 5 }); // nobody is left to hear it
    }
}

} // namespace
} // namespace engine
