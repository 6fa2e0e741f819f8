/*
 * Holds the fixed French texts for error popups, one constant for each code. The number in a name
 * is also the one in its text, so the two must change together; the numbering has gaps.
 */
#pragma once

#include <QString>

// What the library module tells its user when something fails. Each text ends with its code, which the
// user reads out to the customer service.
namespace library::ErrorMessage {

// Shown when the startup is announced as failed.
inline const QString ERRROR_1 = QStringLiteral("L'application n'a pas pu se lancer correctement veuillez "
                                               "contacter le service client. (code erreur : 1)");
inline const QString ERRROR_4
    = QStringLiteral("Impossible d'ecrire la liste des produits. (code erreur : 4)");
inline const QString ERRROR_5
    = QStringLiteral("Impossible de charger la liste des produits. (code erreur : 5)");
// The fallback for a failed sign-out that comes without a reason of its own.
inline const QString ERRROR_7
    = QStringLiteral("Déconnexion impossible, veuillez vérifier votre connexion internet. (code erreur : 7)");
inline const QString ERRROR_8 = QStringLiteral("L'application n'a pas pu charger correctement les manuels. "
                                               "Veuillez redémarrer l'application et vérifier "
                                               "votre connexion internet. (code erreur : 8)");
inline const QString ERRROR_9 = QStringLiteral(
    "Impossible de télécharger le manuel, veuillez vérifier votre connexion internet. (code erreur : 9)");
inline const QString ERRROR_10 = QStringLiteral(
    "Le manuel n'est pas disponible en téléchargement, veuillez contacter le service client. "
    "(code erreur : 10)");
inline const QString ERRROR_11 = QStringLiteral(
    "Impossible de télécharger le manuel, veuillez vérifier votre connexion internet et appeler le service "
    "client si le problème persiste. (code erreur : 11)");
// For a refresh of the products without network. It reads like the next text except for the code,
// which tells the two actions apart and makes them different texts for showErrorPopup().
inline const QString ERRROR_12
    = QStringLiteral("Vous devez être connecté à internet pour effectuer cette action. (code erreur : 12)");
// For a sign-out without network.
inline const QString ERRROR_13
    = QStringLiteral("Vous devez être connecté à internet pour effectuer cette action. (code erreur : 13)");
// For a click on the profile button while another screen than the library is active.
inline const QString ERRROR_14 = QStringLiteral(
    "Déconnexion impossible car vous n'êtes pas connecté à la bibliothèque. (code erreur : 14)");

} // namespace library::ErrorMessage
