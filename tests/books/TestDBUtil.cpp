#include "books/DBUtil.h"

#include <gtest/gtest.h>

namespace {

using books::DBUtil;

TEST(DBUtil, writesEveryFieldInUniversalTime)
{
    const QDateTime newYearInParis(QDate(2027, 1, 1), QTime(0, 30, 0, 999), Qt::OffsetFromUTC, 3600);
    EXPECT_EQ(DBUtil::stringifyUTCDate(newYearInParis), "2026-12-31T23:30:00Z");
}

TEST(DBUtil, findsTheDateBetweenOtherCharacters)
{
    const auto date = DBUtil::parseUTCDate("on 2013-02-13T09:29:49Z, at school");
    EXPECT_EQ(date.toSecsSinceEpoch(), 1360747789);
    EXPECT_FALSE(DBUtil::parseUTCDate("13.02.2013 09:29").isValid());
    EXPECT_TRUE(DBUtil::parseUTCDate(DBUtil::stringifyUTCDate(QDateTime())).isNull());
}

} // namespace
