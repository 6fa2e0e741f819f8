/*
 * Chooses the AssetsManager call that fits the question, gives the result to the caller and then
 * dispatches COMPLETE, all before send() returns.
 */
#include "reader/tools/AssetRequest.h"

#include "runtime/system/FileAddress.h"

using namespace runtime;

namespace reader {

void AssetRequest::send(AssetsManager& manager, engine::Answerable& caller, const Value& info)
{
    caller.take(info, answer(manager, info));
    dispatch(COMPLETE);
}

Value AssetRequest::answer(AssetsManager& manager, const Value& info)
{
    const auto path = info["path"].toText();
    const auto asset = info["asset"];
    const bool isFolder = info["isdirectory"].toBool() || asset["use"] == "folder";
    const bool isExtracted = info["extract"].toBool();

    // A folder comes first, whatever else is asked. An archive is unpacked only with "extract";
    // without it, its bytes are given like those of other files.
    const auto found = isFolder                        ? manager.getDir(path)
        : isExtracted && asset["compression"] == "zip" ? manager.getUnpacked(path)
                                                       : manager.getFile(path, isExtracted);
    // Text is an address and loses its percent escapes here; bytes and null pass unchanged.
    return found.isText() ? decoded(found.toText()) : found;
}

} // namespace reader
