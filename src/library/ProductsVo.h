#pragma once

#include "library/ProductVo.h"

namespace library {

// A list of products in the order in which they are shown.
class ProductsVo : public Kova2Vo {
public:
    inline static const QString ENCRYPTED_LOCAL_KEY = QStringLiteral("kova2CurrentUserProducts");
    inline static const QString ENCRYPTED_ADMIN_LOCAL_KEY = QStringLiteral("kova2AdminProducts");

    static std::shared_ptr<ProductsVo> createFromJSon(const runtime::Value& productRecords);
    static std::shared_ptr<ProductsVo> createFromByteArray(const QByteArray& record); // none: damaged

    std::shared_ptr<ProductVo> find(const QString& uidProduct) const;
    void addProduct(std::shared_ptr<ProductVo> product); // in place of the one with the same identifier
    void removeProduct(const ProductVo& product);
    // Takes over what the service says now: known products keep their place and what lies on the
    // device, new ones follow, and those that the service no longer names go.
    void mergeProducts(const ProductsVo& fresh);

    runtime::Value toValue() const override;

    std::vector<std::shared_ptr<ProductVo>> list;
};

} // namespace library
