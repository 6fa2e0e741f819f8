/*
 * Tests how a dialog reports its answers and how it grows with its content. Both tests open it as
 * modal on a stage of 800 by 600 that has no window. After text or a field is added,
 * stage->update() runs before anything is measured.
 */
#include "runtime/components/TextInput.h"
#include "runtime/popups/Dialog.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

TEST(Dialog, closesWithTheAnswer)
{
    auto stage = Stage::create({ 800, 600 });
    auto dialog = std::make_shared<Dialog>("Déconnexion", "Voulez-vous vous déconnecter ?");
    std::vector<bool> answers;
    dialog->listen(popup::Close, dialog.get(),
        [&](Event& event) { answers.push_back(event.info()["commit"].toBool()); });
    // Both answers are held by reference, so adding the second must not move the first.
    const auto& no = dialog->addAnswer("Non", false);
    const auto& yes = dialog->addAnswer("Oui", true);

    // The same dialog is opened twice, and each time one press closes it and reports that button's
    // value.
    for (const auto* button : { &yes, &no }) {
        dialog->open(stage->content(), true);
        stage->click(*button);
        EXPECT_FALSE(dialog->isOpen());
    }
    EXPECT_EQ(answers, std::vector<bool>({ true, false }));
}

TEST(Dialog, growsWithItsTextAndFieldsInsideTheWidthItWasGiven)
{
    auto stage = Stage::create({ 800, 600 });
    auto dialog = std::make_shared<Dialog>("Erreur", "Connexion impossible.");
    dialog->addAnswer("Fermer", false);
    dialog->setWidth(360);
    dialog->open(stage->content(), true);
    const auto brief = dialog->size();

    dialog->setText(QString("Connexion impossible. ").repeated(10));
    stage->update();
    EXPECT_EQ(dialog->width(), 360);
    EXPECT_GT(dialog->height(), brief.height() + 40);

    const auto before = dialog->height();
    auto field = dialog->body().make<TextInput>();
    stage->update();
    EXPECT_GE(dialog->height(), before + field->height());
    EXPECT_EQ(field->width(), 360 - 2 * theme::Margin);
    // Grown by text and field, it still stands around the middle, 600 / 2 = 300, give or take a
    // pixel for rounding.
    EXPECT_NEAR(dialog->stageBox().center().y(), 300, 1);
    EXPECT_LT(field->stageBox().bottom(), dialog->buttons().stageBox().top());
}
