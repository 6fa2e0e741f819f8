#pragma once

#include "engine/classes/VirtualClassesView.h"
#include "reader/LoadingProgressView.h"
#include "reader/shelf/BooksLibrary.h"
#include "runtime/components/Label.h"

namespace reader {

// The main group of the host, which holds all that it shows: the shelf, below a bar with the way back to the
// library, or the open book.
class HostScreen : public runtime::View {
public:
    inline static const runtime::EventType BACK_TO_LIBRARY = "backToLibrary"; // the user asks for it

    HostScreen();

    void showShelf();
    void showBook();
    void showError(const QString& reason); // in place of the shelf
    void setTitle(const QString& title) { _titleLabel->setText(title); }

    runtime::View& bookContainer() const { return *_bookContainer; }
    const std::shared_ptr<BooksLibrary>& booksLibrary() const { return _booksLibrary; }
    // None: no book is open.
    const std::shared_ptr<engine::VirtualClassesView>& vcView() const { return _vcView; }
    void setVcView(std::shared_ptr<engine::VirtualClassesView> classes);

    void setLoading(bool isLoading) { _loadingProgress->setVisible(isLoading); }
    bool isLoading() const { return _loadingProgress->isVisible(); }
    void addTool(const std::shared_ptr<runtime::View>& tool); // above the book, beneath the loading view

protected:
    void layOut(QSizeF size) override;

private:
    std::shared_ptr<runtime::View> _topBar;
    std::shared_ptr<runtime::Label> _titleLabel;
    std::shared_ptr<BooksLibrary> _booksLibrary;
    std::shared_ptr<runtime::View> _bookContainer;
    std::shared_ptr<engine::VirtualClassesView> _vcView;
    std::shared_ptr<LoadingProgressView> _loadingProgress;
};

} // namespace reader
