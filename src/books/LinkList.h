#pragma once

#include "books/BookBuilder.h"

namespace books {

// The file "XML/links.xml": where on the pages the resources open. It names both by their codes.
class LinkList {
public:
    static std::optional<LinkList> read(const QByteArray& xml); // none when it is damaged

    int addTo(BookBuilder& book) const; // answers how many links name one that the book doesn't have

private:
    struct Link {
        QString res_id;
        QString target_id;
        QString details;
    };

    std::deque<Link> _links;
};

} // namespace books
